#include "Screens/Dlc/DlcDialogs.h"

#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Screens/Dlc/DlcGatePreparationFlow.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Startup/RootScopeEntry.h"
#include "Types/Describe.h"

namespace Kvd::Features::DLC {

using Ibo::UI::IRootDialogNoRxViewModel;
using Ibo::UI::Root::IRootViewModel;
using Jub::DI::IScope;

DESCRIBE(DlcConfirmationDialogViewModel, BASE(IRootDialogNoRxViewModel) PROPERTIES(localizedGateSize)
                                             ACTIONS(OnClickYes, OnClickNo) IMMUTABLE(localizedGateSize))
DESCRIBE(DlcStartupUpdateDialogViewModel, BASE(DlcConfirmationDialogViewModel) BASE(Ibo::UI::ICustomBackButtonHandler))
DESCRIBE(DlcDownloadingDialogViewModel,
    BASE(IRootDialogNoRxViewModel) PROPERTIES(gate, progress) IMMUTABLE(gate) VOLATILE(progress))
DESCRIBE(DlcDownloadingGateWindowViewModel,
    BASE(DlcDownloadingDialogViewModel) PROPERTIES(loading) ACTIONS(OnConfirmClick) VOLATILE(loading))

Async<> DownloadInBackground(
    std::shared_ptr<IDlcGateAssetManager> manager, Ref<DlcGateRef> gate, CancellationToken token) {
    try {
        co_await manager->DownloadAsync(gate, token);
    } catch (const DlcErrorCodeException&) {
    }
}

float DlcDownloadingDialogViewModel::progress() const {
    constexpr double updateInterval = 0.5;
    if (const double now = Application::Get().GetTime().unscaled; now >= _nextUpdate) {
        _nextUpdate = now + updateInterval;
        _progress = gate->GetDownloadProgress();
    }
    return _progress;
}

template<class Dialog>
static Async<DlcConfirmationResult> Ask(std::shared_ptr<IRootViewModel> root, String size, CancellationToken token) {
    const auto dialog = std::make_shared<Dialog>(size);
    co_await root->ShowDialog(dialog, false, token);
    co_return dialog->GetResult();
}

static Async<> ShowGateWindow(std::weak_ptr<IScope> weakScope, Ref<DlcGateRef> gate, CancellationToken token) {
    const auto scope = Jub::DI::Lock(weakScope);
    const auto manager = scope->Resolve<IDlcGateAssetManager>();
    if (!manager->IsDownloaded(gate))
        co_await scope->Resolve<IRootViewModel>()->ShowDialog(
            std::make_shared<DlcDownloadingGateWindowViewModel>(
                gate, *scope->Resolve<DlcGateViewModelFactory>(), manager, token),
            true, token);
    co_await manager->LoadAsync(gate, token);
    token.ThrowIfCancellationRequested();
}

static const RootScopeEntry dlcStartupDialogRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<DlcShowStartupUpdateDialog>([](IScope& services) {
        return DlcShowStartupUpdateDialog(
            std::bind_front(Ask<DlcStartupUpdateDialogViewModel>, services.Resolve<IRootViewModel>()));
    });
});

static const MetaScopeEntry dlcGatesRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<DlcGatePreparationFlow>();
    scope.BindFactory<DlcGateViewModelFactory, DlcGateViewModel>();
    BindWindow<DlcShowDownloadingDialog, DlcDownloadingDialogViewModel>(scope);
    scope.Register<DlcShowDownloadingGateDialog>([](IScope& services) {
        return DlcShowDownloadingGateDialog(std::bind_front(ShowGateWindow, services.weak_from_this()));
    });
    scope.Register<DlcShowConfirmationDialog>([](IScope& services) {
        return DlcShowConfirmationDialog(
            [root = services.Resolve<IRootViewModel>(), manager = services.Resolve<IDlcGateAssetManager>(),
                metrics = services.Resolve<IDlcLocalizedSizeMetrics>()](Ref<DlcGateRef> gate, CancellationToken token) {
            return Ask<DlcConfirmationDialogViewModel>(
                root, metrics->SizeSuffix(manager->GetDownloadProgress(gate).GetBytesLeftToDownload(), 2), token);
        });
    });
});

} // namespace Kvd::Features::DLC
