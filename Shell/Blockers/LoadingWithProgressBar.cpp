#include "Shell/Blockers/LoadingWithProgressBar.h"

#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Text/ToText.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(LoadingWithProgressBarViewModel,
    BASE(IRootDialogNoRxViewModel) PROPERTIES(hintLid, tipLid, progress) IMMUTABLE(hintLid, tipLid) VOLATILE(progress))

static const MetaScopeEntry loadingWithProgressBarRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<LoadingWithProgressBarProvider>(); });

static LocalizedStringId ChooseTip() {
    constexpr int32_t tips = 10;
    return LocalizedStringId("LID_LOADING_TIP_" + ToText(Application::Get().GetTime().frame % tips + 1));
}

LoadingWithProgressBarViewModel::LoadingWithProgressBarViewModel(LocalizedStringId hintLid)
    : hintLid(std::move(hintLid)), tipLid(ChooseTip()), _openedAt(Application::Get().GetTime().unscaled) {}

double LoadingWithProgressBarViewModel::seconds() const { return Application::Get().GetTime().unscaled - _openedAt; }

LoadingToken::LoadingToken(Root::IRootViewModel& root, const LocalizedStringId& hintLid, const CancellationToken& token)
    : _dialog(std::make_shared<LoadingWithProgressBarViewModel>(hintLid)), _token(token),
      _showing(root.ShowDialog(_dialog, true, token)) {}

static Async<> UntilFadedIn(std::shared_ptr<LoadingWithProgressBarViewModel> dialog, CancellationToken token) {
    constexpr double fadeSeconds = 0.2; // a little longer than the transition of Animations/Dialog
    while (dialog->seconds() < fadeSeconds) co_await Application::Get().NextFrame(token);
}

Async<> LoadingToken::introDone() const { return UntilFadedIn(_dialog, _token); }

std::shared_ptr<LoadingToken> LoadingWithProgressBarProvider::ShowLoading(const LocalizedStringId& hintLid) {
    if (!TryGetExistingLoading()) _loading = std::make_shared<LoadingToken>(*_root, hintLid, _lifetime.Token());
    return _loading;
}

} // namespace Kvd::Ibo::UI::Meta
