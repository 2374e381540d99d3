#include "Shell/Blockers/LoadingWithProgressBar.h"

#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Text/ToText.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(LoadingWithProgressBarViewModel, BASE(IRootDialogNoRxViewModel) ACTIONS(AnimatorStateChanged) PROPERTIES(
                                              hintLid, tipLid, progress) IMMUTABLE(hintLid, tipLid) VOLATILE(progress))

static const MetaScopeEntry loadingWithProgressBarRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<LoadingWithProgressBarProvider>(); });

LoadingWithProgressBarViewModel::LoadingWithProgressBarViewModel(LocalizedStringId hintLid, int64_t tip)
    : hintLid(std::move(hintLid)), tipLid("LID_LOADING_TIP_" + ToText(tip)),
      _openedAt(Application::Get().GetTime().unscaled) {}

double LoadingWithProgressBarViewModel::seconds() const { return Application::Get().GetTime().unscaled - _openedAt; }

LoadingToken::LoadingToken(
    Root::IRootViewModel& root, const LocalizedStringId& hintLid, int64_t tip, const CancellationToken& token)
    : _dialog(std::make_shared<LoadingWithProgressBarViewModel>(hintLid, tip)), _token(token),
      _showing(root.ShowDialog(_dialog, true, token)) {}

static Async<> UntilFadedIn(std::shared_ptr<LoadingWithProgressBarViewModel> dialog, CancellationToken token) {
    while (!dialog->isCovering() && !dialog->closeRequested()) co_await Application::Get().NextFrame(token);
}

Async<> LoadingToken::introDone() const { return UntilFadedIn(_dialog, _token); }

std::shared_ptr<LoadingToken> LoadingWithProgressBarProvider::ShowLoading(
    const LocalizedStringId& hintLid, int64_t runsPlayed) {
    constexpr int64_t tips = 19, tipsInARun = 7;
    if (TryGetExistingLoading()) return _loading;
    _tip = (_tip ? _tip : runsPlayed * tipsInARun) % tips + 1;
    return _loading = std::make_shared<LoadingToken>(*_root, hintLid, _tip, _lifetime.Token());
}

} // namespace Kvd::Ibo::UI::Meta
