#include "Composition/RootMain.h"

#include "Bindings/ViewBinder.h"
#include "BuildTag/BuildInfo.h"
#include "Composition/MetaFactoryAsync.h"
#include "Composition/RootRegistrator.h"
#include "Crashlytics/CrashlyticsLogHandler.h"
#include "Crashlytics/FreezeDetector.h"
#include "Diagnostics/FPSMem.h"
#include "Diagnostics/Log.h"
#include "Diagnostics/TimeFrameLogFormatterDecorator.h"
#include "Input/Input.h"
#include "Scene/Instantiate.h"
#include "Settings/ICorePersistentSettings.h"
#include "Shell/Dialogs/BackButtonHandler.h"
#include "Shell/Dialogs/RootViewModel.h"

namespace Kvd::Ibo {

using namespace Jub::DI;
using Crashlytics::ICrashlytics;
using UI::Root::RootViewModel;

static std::shared_ptr<IConfigurableScope> OpenRootScope(Meta::DeviceClock clock) {
    Container container;
    RootRegistrator::RegisterRoot(container.Scope("rootScope"));
    auto scope = container.OpenScope("rootScope");
    scope->SetContext<Meta::DeviceClock>(std::move(clock));
    return scope;
}

RootMain::RootMain(Meta::DeviceClock clock) : _root(OpenRootScope(std::move(clock))) {
    StartDiagnostics();
    _root->Resolve<UI::Root::IQualityPersistentSettings>(); // applies the preset before the first frame
    ShowRoot();
}

RootMain::~RootMain() {
    Guard([this] { _running.Cancel(); });
    Guard([this] { _root->Resolve<RootViewModel>()->Dispose(); });
    Guard([this] { _shown.Dispose(); }); // nobody looks at the meta game any more
    if (_meta) Guard([this] { _meta->Dispose(); });
    Guard([this] { _root->Resolve<Preferences>()->Save(); });
    Guard([this] { _root->Dispose(); });
    SetUnhandledErrorHandler(nullptr);
    Diagnostics::Logging::SetLogHandler("Crashlytics", nullptr);
}

Async<> RootMain::Start() {
    if (std::exchange(_isStarted, true)) throw InvalidOperationException("The game has been started already.");
    const auto factory = std::make_shared<Meta::MetaFactoryAsync>(_root);
    try {
        _meta = co_await factory->LoadMeta(_running.Token());
    } catch (...) {
        Application::Get().Quit();
        throw;
    }
}

// Any thread may ask, but only one knows the frame.
static String DescribeMoment() {
    const String memory = Format("[Mem: {0} Mb]", FPSMemorySpy::FPSMem::memorySize().inMb());
    if (!MainThread::IsCurrent() || !Application::IsThere()) return memory;
    return Format("[Frame: {0}]", Application::Get().GetTime().frame) + memory;
}

// From now on a report of a crash tells what led to it.
void RootMain::StartDiagnostics() {
    const auto crashlytics = _root->Resolve<ICrashlytics>();
    crashlytics->Initialize({}).Detach();
    crashlytics->SetKeyValue("BuildTag", EngineBuildSystem::BuildInfo::buildTag());
    crashlytics->SetAdditionDataProvider(DescribeMoment);
    using namespace Diagnostics;
    Logging::SetLogFormatter(std::make_shared<TimeFrameLogFormatterDecorator>(std::make_shared<LogFormatter>()));
    Logging::SetLogHandler("Crashlytics", std::make_shared<Crashlytics::CrashlyticsLogHandler>(crashlytics));
    SetUnhandledErrorHandler([crashlytics](const std::exception_ptr& error) {
        LOG_AS(AppLogger, Error, ErrorText(error));
        crashlytics->LogException(error);
    });

    const auto freezes = _root->Resolve<Vitals::FreezeDetector>();
    if (freezes->LastSessionFreezed())
        LOG_AS(AppLogger, Warn, "The last run ended after it had stood still for {0} seconds.",
            freezes->lastFreezeDuration());
    freezes->Init([](double seconds) { LOG_AS(AppLogger, Warn, "Freeze detected for {0}", seconds); });
    constexpr int32_t longestFrame = 10'000; // in milliseconds
    _hangs = _root->Resolve<Features::AnrController::IANRController>();
    _hangs->Start(true, false, longestFrame);
}

void RootMain::ShowRoot() {
    Application& application = Application::Get();
    const auto root = _root->Resolve<RootViewModel>();
    SceneObject& view = application.LastingScene().Add(Copy(application.GetTemplates().Get("Views/Root")));
    _shown.Add(Mvvm::UpdateEveryFrame(Mvvm::BindView(view, root, *_root->Resolve<Mvvm::BindingContext>())));
    _shown.Add(Disposable([view = Handle(&view)] {
        if (view) view->Destroy();
    }));
    _shown.Add(_root->Resolve<UI::Root::ICorePersistentSettings>()->fps().Subscribe(
        [&application](int32_t fps) { application.targetFrameRate = fps; }));
    _root->Resolve<UI::Root::BackButtonHandler>();
}

} // namespace Kvd::Ibo
