/*
 * Drives the tutorial's behaviour tree by hand, with one tick per late update between runs. Init
 * creates the services, puts the agent on the tree's blackboard and follows the started flag,
 * whose changes restart or stop the tree. LateUpdate, ForceTick and the start of a run all advance
 * it through Tick, which reports exceptions instead of passing them on.
 */
#include "Screens/Tutorial/TutorialBehaviorTreeAgent.h"

#include "BehaviourTree/BehaviourTreeLog.h"
#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "Shell/Navigation/PlayerIdle.h"
#include "Types/Describe.h"

namespace Kvd::Tutorial::BehaviourTree {

DESCRIBE(TutorialBehaviorTreeAgent, BASE(Component))

String TutorialErrorText(std::string_view className, std::string_view function, const String& message) {
    return Format(
        "[{0}] {1}.{2}() >> {3}", Application::Get().GetTime().frame, String(className), String(function), message);
}

Disposable TutorialBehaviorTreeAgent::Init(Jub::DI::IScope& scope) {
    const auto& uiModel = _services.emplace(scope).uiModel;
    Tree().ticksByItself = false;
    Tree().blackboard.variables.Set(VariableName, Any(Handle(this)));
    Disposable watching = uiModel->changed()
                              .Select([&model = *uiModel] { return model.isGameplayStarted(); })
                              .DistinctUntilChanged()
                              .Subscribe([this](bool isStarted) { OnGameplayChanged(isStarted); });
    // The component may be gone before the result is disposed, hence the check of the handle. The
    // subscription ends first, and the tree stops before the services are reset, because its nodes
    // reach them through the agent.
    return Disposable([self = Handle(this), watching = std::move(watching)]() mutable {
        watching.Dispose();
        if (!self) return;
        self->_canTick = false;
        self->Tree().Stop();
        self->_services.reset();
    });
}

void TutorialBehaviorTreeAgent::OnGameplayChanged(bool isStarted) {
    // Already false during the last tick below, so a ForceTick from a node in that tick does
    // nothing.
    _canTick = !isStarted;
    hasTaught = false;
    _idleFrames = 0;
    if (!isStarted) return Tree().Restart();
    Tick(); // a step may be waiting for exactly this
    Tree().Stop();
}

void TutorialBehaviorTreeAgent::LateUpdate() {
    if (!_canTick) return;
    // Counted before the tick, so nodes that ask MayTeach see this frame: the first idle frame
    // gives 1 and is refused, the second gives 2 and is allowed. One busy frame starts again from
    // 0.
    _idleFrames = IsPlayerIdle(*_services->rootViewModel, *_services->uiModel) ? _idleFrames + 1 : 0;
    Tick();
}

// A tree that fails has stopped, and released what it held. The game goes on without it.
void TutorialBehaviorTreeAgent::Tick() const {
    try {
        Tree().Tick();
    } catch (const std::exception& error) {
        BehaviourTreeLog::Report({BehaviourTreeLog::MessageType::Exception, "", error.what()});
    }
}

void TutorialBehaviorTreeAgent::ForceTick() {
    constexpr std::string_view name = "TutorialBehaviorTreeAgent";
    // A nested call finds true and throws ahead of the try block, so the flag stays set until the
    // outer call clears it.
    if (std::exchange(_forceTickInProcess, true))
        throw InvalidOperationException(TutorialErrorText(name, "ForceTick", "cyclic call detected"));
    try {
        if (_canTick) Tick();
    } catch (...) {
        LOG(Error, TutorialErrorText(name, "ForceTick", ErrorText(std::current_exception())));
    }
    _forceTickInProcess = false;
}

} // namespace Kvd::Tutorial::BehaviourTree
