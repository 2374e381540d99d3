/*
 * Takes the player from a request to the open challenge window and watches the active challenge
 * while it is open. ShowChallengeWindow guards against a second window and joins the cancellation
 * tokens, PrepareAndShow runs the steps in order, and MonitorExpiry lives exactly as long as the
 * dialog is awaited.
 */
#include "Screens/Challenge/ChallengeWindowProvider.h"

namespace Kvd::Challenge::Presentation {

static constexpr const char* KeyInfoShown = "challenge_info_shown";

Async<> ChallengeWindowProvider::ShowChallengeWindow(CancellationToken token) {
    // The exchange sets the flag and returns its old value, so a second request ends at once.
    if (std::exchange(_isChallengeWindowActive, true)) co_return;
    // Clears the flag on every way out, including the exception of a cancelled token.
    const Disposable active([this] { _isChallengeWindowActive = false; });
    const CancellationSource linked{_lifetime.Token(), token};
    co_await PrepareAndShow(linked.Token());
}

Async<> ChallengeWindowProvider::PrepareAndShow(CancellationToken token) const {
    if (_config->dlcGate && co_await _gates->PrepareGateAsync(_config->dlcGate) != Features::DLC::DclGateStatus::Ready)
        co_return;
    token.ThrowIfCancellationRequested();
    if (!_prefs->GetBool(KeyInfoShown)) {
        // Stored before the window is shown, so an explanation that is cancelled halfway does not
        // return next time.
        _prefs->SetBool(KeyInfoShown, true);
        co_await _showInfo(token);
    }
    token.ThrowIfCancellationRequested();
    const std::shared_ptr<ChallengeWindowViewModel> window = _makeWindow();
    // The challenge may have ended during the waits above, and MonitorExpiry dereferences it.
    if (!window->challenge()) co_return;
    const Disposable monitor = MonitorExpiry(window);
    co_await _root->ShowDialog(window, true, token);
}

Disposable ChallengeWindowProvider::MonitorExpiry(std::shared_ptr<ChallengeWindowViewModel> window) const {
    const auto notices = std::make_shared<CancellationSource>();
    const auto shown = std::make_shared<ChallengeId>(window->challenge()->challengeId);
    const auto changes = std::make_shared<Disposable>(_meta->changed().Subscribe([=, this] {
        const auto challenge = window->challenge();
        // If 7 was shown and 8 is active, the exchange stores 8 and returns 7, so a notice
        // follows. The next change finds 8 twice and returns.
        if (!challenge || std::exchange(*shown, challenge->challengeId) == challenge->challengeId) return;
        std::exchange(*notices, {}).Cancel(); // one notice is enough
        _showGenericWindow(
            _config->challengeExpiredWindow, Ibo::UI::DialogsStack::dialogsWithTopBar, {}, notices->Token())
            .Detach();
    }));
    // Unsubscribes before cancelling, so no new notice opens after the last one is closed.
    return Disposable([=] {
        changes->Dispose();
        notices->Cancel();
    });
}

} // namespace Kvd::Challenge::Presentation
