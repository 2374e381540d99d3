#include "Composition/RootMain.h"

#include "Bindings/ViewBinder.h"
#include "BuildTag/BuildInfo.h"
#include "Composition/RootRegistrator.h"
#include "Crashlytics/CrashlyticsLogHandler.h"
#include "Crashlytics/FreezeDetector.h"
#include "Diagnostics/FPSMem.h"
#include "Diagnostics/Log.h"
#include "Diagnostics/LoggingSettingsSerialization.h"
#include "Diagnostics/TimeFrameLogFormatterDecorator.h"
#include "Environment/RuntimeGameProperties.h"
#include "Environment/SystemCalls.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Input/Input.h"
#include "Partners/FBWrapper.h"
#include "Partners/GdprWrapper.h"
#include "Partners/OlvaWrapper.h"
#include "RxMvvm/TypedBinder.h"
#include "Scene/Instantiate.h"
#include "Settings/ICorePersistentSettings.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Common/RootCameras.h"
#include "Shell/Dialogs/BackButtonHandler.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Startup/StartGame.h"
#include "Startup/StartOption.h"
#include "Streams/Interval.h"
#include "Streams/Tasks.h"

namespace Kvd::Ibo {

using namespace Jub::DI;
using Crashlytics::ICrashlytics;
using UI::Root::RootViewModel;

RootMain::RootMain(Meta::DeviceClock clock) {
    Container container;
    RootRegistrator::RegisterRoot(container.Scope("rootScope"));
    _root = container.OpenScope("rootScope");
    _root->SetContext<RuntimeGameProperties>(RuntimeGameProperties::Load());
    _root->SetContext<Meta::DeviceClock>(std::move(clock));
    _root->SetContext<DoSoftRestart>(DoSoftRestart([this] {
        if (!_controller) return;
        _root->Resolve<ICrashlytics>()->Breadcrumbs("SoftRestart");
        Application::Get().SetTimeScale(1);
        // Without consent there is no game to return to.
        _hasConsent ? _controller->LoadMeta() : Application::Get().Quit();
    }));
    _root->SetContext<Roomfall::StartGame>(Roomfall::StartGame([this] { return Start(); }));
    _root->SetContext<Roomfall::FindMetaScope>(Roomfall::FindMetaScope([this] { return GetMetaScope(); }));
    _controller.emplace(_root);
    StartLogging();
    // First, as some of the root is made for the quality preset, such as the pool of views.
    for (const StartOption* option : StartOption::All())
        if (option->IsGiven() && option->definition.apply) option->definition.apply(*_root, option->value());
    _root->Resolve<IRootExceptionProcessor>();
    _root->Resolve<UI::Root::IQualityPersistentSettings>(); // applies the preset before the first frame
    ShowRoot();
    // What the player sets must outlast a kill soon after.
    constexpr double secondsBetweenSaves = 2;
    _shown.Add(
        Interval(Application::Get().UnscaledFrames(), secondsBetweenSaves).Subscribe([this] { SavePreferences(); }));
}

RootMain::~RootMain() {
    _tasks.End();
    _root->Resolve<ICrashlytics>()->Breadcrumbs("Start disposing root scope.");
    Guard([this] { _controller->CancelWindows(); });
    Guard([this] { _root->Resolve<RootViewModel>()->Dispose(); });
    Guard([this] { _shown.Dispose(); }); // nothing shows the meta game any more
    _controller.reset();
    TaskScope::Program().Cancel(); // an answer of the server that is still to come would find no services
    SavePreferences();
    Guard([this] { _root->Dispose(); });
    Application::Get().GetAssets().onError = ReportUnhandled;
    Diagnostics::Logging::SetLogHandler("Crashlytics", nullptr);
}

bool RootMain::HasFailed() const { return _root->Resolve<RootViewModel>()->IsAnyExceptionExists(); }

static void FillDamagedPreferencesWindow(GenericWindowViewModel& window) {
    window.SetHeader("LID_FATAL_ERROR_HEADER");
    window.AddText("LID_PREFERENCES_DAMAGED");
    window.AddButton("LID_OK", [&window] { window.Close(); });
}

Async<> RootMain::Start() {
    if (std::exchange(_isStarted, true)) throw InvalidOperationException("The game has been started already.");
    try {
        _hasConsent = co_await AskForConsent();
        if (!_hasConsent) {
            (*_root->Resolve<ApplicationQuit>())();
            throw OperationCanceledException();
        }
        StartDiagnostics();
        _root->Resolve<IFacebook>()->Init();
        if (_root->Resolve<Preferences>()->Damage() != nullptr)
            co_await (*_root->Resolve<ShowGenericWindowViewModel>())(FillDamagedPreferencesWindow, {}).Ended();
        _controller->LoadMeta();
    } catch (const OperationCanceledException&) {
        throw;
    } catch (...) {
        ReportUnhandled(std::current_exception()); // opens the error window
    }
    co_await First(_controller->loaded());
}

// While the agreement is asked for, the back key ends the program.
Async<bool> RootMain::AskForConsent() {
    if (!co_await _root->Resolve<IOlva>()->ShowCoppa()) co_return false;
    const Disposable watching = Application::Get().Frames().Subscribe([quit = _root->Resolve<ApplicationQuit>()] {
        if (Input::Get().WentDown(Key::Escape)) (*quit)();
    });
    co_return co_await _root->Resolve<IGdpr>()->Check();
}

void RootMain::StartLogging() {
    using namespace Diagnostics;
    Logging::SetLogFormatter(std::make_shared<TimeFrameLogFormatterDecorator>(std::make_shared<LogFormatter>()));
    // A missing picture or sound has a stand-in, so the game goes on.
    Application::Get().GetAssets().onError = [](const std::exception_ptr& error) {
        LOG_AS(AppLogger, Error, ErrorText(error));
    };
    const String settingsFile = ContentFile("Startup/loggingSettings_live.xml");
    try {
        if (Files::Exists(settingsFile))
            Logging::SetSettings(LoggingSettingsSerialization::Deserialize(Files::Read(settingsFile)).value());
    } catch (const std::exception& error) {
        LOG(Warn, "Deserialization loggingSettings_live error: {0}", error.what());
    }
}

// Any thread may call this, but only the main thread can read the frame.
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
    Logging::SetLogHandler("Crashlytics", std::make_shared<Crashlytics::CrashlyticsLogHandler>(crashlytics));

    const auto freezes = _root->Resolve<Vitals::FreezeDetector>();
    if (freezes->LastSessionFreezed())
        LOG_AS(AppLogger, Warn, "The last run ended after it had stood still for {0} seconds.",
            freezes->lastFreezeDuration());
    freezes->Init([](double seconds) { LOG_AS(AppLogger, Warn, "Freeze detected for {0}", seconds); });
}

// A setting that can't be saved is no reason to stop playing.
void RootMain::SavePreferences() {
    try {
        _root->Resolve<Preferences>()->Save();
        _isSavingBlocked = false;
    } catch (const IOException& error) {
        if (!std::exchange(_isSavingBlocked, true))
            LOG_AS(AppLogger, Warn, "The settings can't be saved: {0}", error.Message());
    }
}

void RootMain::ShowRoot() {
    Application& application = Application::Get();
    const auto root = _root->Resolve<RootViewModel>();
    _shown.Add(_root->Resolve<Jub::RxMvvm::TypedBinder>()->suppressedErrors().Subscribe(ReportUnhandled));
    SceneObject& view = application.LastingScene().Add(Copy(application.GetTemplates().Get("Views/Root")));
    _shown.Add(Mvvm::UpdateEveryFrame(Mvvm::BindView(view, root, *_root->Resolve<Mvvm::BindingContext>())));
    _shown.Add(Disposable([view = Handle(&view)] {
        if (view) view->Destroy();
    }));
    _shown.Add(_root->Resolve<UI::Root::ICorePersistentSettings>()->fps().Subscribe(
        [&application](int32_t fps) { application.targetFrameRate = fps; }));
    _shown.Add(Disposable(
        [cameras = std::make_shared<UI::Root::RootCamerasView>(_root->Resolve<UI::Root::RootCamerasViewModel>())] {}));
    _root->Resolve<UI::Root::BackButtonHandler>();
    Input::Get().multiTouchEnabled = false; // or two buttons could be pressed at once; a run turns it on
}

} // namespace Kvd::Ibo
