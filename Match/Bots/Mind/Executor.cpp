#include "Bots/Mind/Executor.h"

#include "Bots/Mind/Mind.h"

namespace Gameplay::AI {

Executor::Executor(Mind& mind) : _mind(mind), _mc(mind.mc) {}

void Executor::Finish(ExecutorResult result) { _mind.FinishExecutor(*this, result); }

bool Executor::FinishIfTargetIsLost() {
    if (_mc.hasBotTarget()) return false;
    if (!_mind.IsJumping()) Finish(ExecutorResult::TargetIsInvalid);
    return true;
}

void Executor::StopChildren() { _mind.StopAllChildren(*this); }

String Executor::NameAt(std::string_view names, int32_t index) {
    for (; index > 0; index--) names.remove_prefix(names.find(", ") + 2);
    return String(names.substr(0, names.find(',')));
}

} // namespace Gameplay::AI
