#include "Composition/RootController.h"

#include "Assets/IDownloadableFilesFactory.h"
#include "Composition/MetaFactoryAsync.h"
#include "Diagnostics/Log.h"
#include "Environment/EnvironmentStateFactory.h"
#include "Environment/PlatformInfo.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Partners/GeoIpInfo.h"
#include "Partners/OlvaDevice.h"
#include "Partners/OlvaWrapper.h"
#include "Partners/TarnlineSupport.h"
#include "Partners/TcfService.h"
#include "Scene/Application.h"
#include "Screens/Boot/RootLoadingViewModel.h"
#include "Screens/Errors/RootMaintenanceProcessor.h"
#include "Shell/Common/RootCameras.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Tasks/WhenAll.h"

namespace Kvd::Ibo {

using UI::Root::RootViewModel;

RootController::~RootController() {
    _tasks.End();
    Guard([this] { CancelWindows(); });
}

void RootController::CancelWindows() {
    _isEnding = true;
    StopMeta();
    _loading.Cancel();
}

void RootController::StopMeta() {
    if (_meta)
        if (const auto stop = _meta->meta->TryResolve<Meta::StopMeta>()) Guard(*stop);
}

void RootController::LoadMeta() {
    _isLoadMetaRequested = true;
    _loading.Cancel(); // also what a finished load has left under way, such as the result of an interrupted run
    if (!_isLoading) return RunLoads().Detach();
    Guard([this] { _root->Resolve<RootViewModel>()->Cleanup(); }); // the load may wait for the answer to a window
}

Async<> RootController::RunLoads() {
    _isLoading = true;
    while (std::exchange(_isLoadMetaRequested, false) && !_isEnding) {
        _loading = CancellationSource();
        try {
            co_await Load(_loading.Token());
        } catch (const MaintenanceException& maintenance) {
            Guard([&] { _root->Resolve<IRootMaintenanceProcessor>()->ProcessMaintenanceException(maintenance); });
        } catch (...) {
            if (_isEnding || _loading.IsCancellationRequested()) continue;
            LOG(Error, "LoadMeta: failed: {0}", ErrorText(std::current_exception()));
            _root->Resolve<IRootExceptionProcessor>()->ProcessException(std::current_exception());
        }
    }
    _isLoading = false;
    if (_meta && !_isEnding) _loaded.OnNext();
}

// After a failure the loading screen stays, as the ground of the error window, until the next load replaces it.
Async<> RootController::Load(CancellationToken token) {
    const auto view = _root->Resolve<RootViewModel>();
    StopMeta();
    _root->Resolve<DownloadableFiles::IDownloadableFilesFactory>()->ResetCooldown();
    const auto dlcProgress = std::make_shared<Features::DLC::DlcLoadingRootGateNotify>();
    const auto screen = std::make_shared<UI::Root::RootLoadingViewModel>(
        dlcProgress, _root->Resolve<ILocalization>(), _root->Resolve<Preferences>());
    CancellationSource showing;
    std::optional<Async<>> shown;
    // The old game goes one frame after its views, which may still be inside the call that requested the restart. They
    // take presses until then, and may open another window.
    do {
        Guard([&] { view->Cleanup(); }); // a window of the old game may fail to close
        shown = view->ShowDialog(screen, false, showing.Token());
        co_await Application::Get().NextFrame();
    } while (_meta && view->GetDialogsCount() > 1);
    if (std::exchange(_meta, nullptr))
        view->SetExceptions(nullptr); // what still failed in the old game must not cover the new
    _root->Resolve<UI::Root::RootCamerasViewModel>()->EnableUIPostEffect();

    const auto environment =
        std::make_shared<EnvironmentState>(co_await _root->Resolve<IEnvironmentStateFactory>()->Create());
    token.ThrowIfCancellationRequested();
    screen->SetSplashScreenUrl(environment->rootSplashScreenUrl);
    co_await StartPartners(environment, token);

    Meta::MetaFactoryAsync factory(_root, environment, dlcProgress, token);
    _meta = co_await factory.LoadMeta();
    dlcProgress->viewModel = nullptr;
    showing.Cancel();
    co_await shown->Ended();
}

Async<> RootController::StartPartners(std::shared_ptr<const EnvironmentState> environment, CancellationToken token) {
    if (environment->requestIdfaAtStartup) co_await _root->Resolve<IOlvaDevice>()->RequestAuthorization(token);
    if (const auto olva = _root->Resolve<IOlva>(); !olva->IsInitialized()) {
        const auto settings = environment->GetOlvaSettingsOrDefault();
        const auto consent = _root->Resolve<ITcfService>();
        consent->Init(settings.isDmaEnabled, environment->tcfReadinessWaitTimeMs * TimeSpan::Millisecond);
        co_await consent->ShowStartupAgreement(token);
        token.ThrowIfCancellationRequested();
        co_await olva->Init(settings.isDmaEnabled, settings.appsFlyerWaitForTcfSec);
        _root->Resolve<ITarnlineSupport>()->Init();
    }
    constexpr int32_t defaultTimeout = 15'000;
    if (!environment->geoIpInfoTimeoutMs)
        LOG(Warn, "geoIpInfoTimeoutMs is not set in environmentState, using default value {0}", defaultTimeout);
    try {
        co_await InitGeoIp(environment->geoIpInfoTimeoutMs.value_or(defaultTimeout), token);
    } catch (const Exception& error) {
        token.ThrowIfCancellationRequested();
        LOG(Warn, "Can't initialize geo ip info with message {0} ", error.Message());
    }
}

Async<> RootController::InitGeoIp(int32_t timeoutMilliseconds, CancellationToken token) {
    CancellationSource waiting{token};
    const Disposable abandon([&waiting] { waiting.Cancel(); });
    const std::vector<Async<>> either{
        _root->Resolve<IGeoIpInfo>()->Init(_root->Resolve<IPlatformInfo>()->GetLocale(), waiting.Token()),
        Application::Get().DelayUnscaled(timeoutMilliseconds / 1000.0, waiting.Token())};
    either[co_await WhenAny(either)].Result();
}

} // namespace Kvd::Ibo
