#include "Screens/Quests/QuestsWindowProvider.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"

namespace Kvd::UI::Meta {

Async<> QuestsWindowProvider::ShowQuestsWindow() {
    const List<BattlePassId> passes = _battlePassModel->rules.GetActiveBattlePassIds();
    if (_isWindowAlreadyExists || passes.IsEmpty()) co_return;
    _isWindowAlreadyExists = true;
    const Async<> showing = ShowUntilExpired(passes[0]);
    co_await showing.Ended();
    _isWindowAlreadyExists = false;
    try {
        if (showing.IsFaulted()) showing.Result();
    } catch (...) {
        LOG(Error, "{0}", ErrorText(std::current_exception()));
    }
}

Async<> QuestsWindowProvider::ShowUntilExpired(BattlePassId id) const {
    CancellationSource window{_cts.Token()};
    const DateTime expireTime = _battlePassModel->rules.GetExpireTime(id);
    const Disposable watching = Application::Get().Frames(Phase::Update).Subscribe([&] {
        if (_timeContext->utcTime() >= expireTime) window.Cancel();
    });
    const auto screen = _questScreenFactory(id);
    co_await _rootViewModel->ShowDialog(screen, true, window.Token());
    screen->SetClosed(); // a cancelled dialog gets no such call
}

} // namespace Kvd::UI::Meta
