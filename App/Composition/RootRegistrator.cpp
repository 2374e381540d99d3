#include "Composition/RootRegistrator.h"

#include "Bindings/ButtonCommandBinding.h"
#include "Bindings/MvvmSettings.h"
#include "Composition/ProjectGameObjectPool.h"
#include "Composition/SoundRegistrator.h"
#include "Crashlytics/CrashlyticsRegistrator.h"
#include "Crashlytics/ICrashlytics.h"
#include "DI/OwnScope.h"
#include "Diagnostics/Log.h"
#include "Dlc/AssetProviders.h"
#include "Dlc/NetworkImageProvider.h"
#include "Environment/SystemCalls.h"
#include "Files/Folders.h"
#include "Localization/LocaleGetters.h"
#include "Localization/Localization.h"
#include "Pooling/GameObjectPool.h"
#include "Quality/QelQualitySettings.h"
#include "RxMvvm/TypedBinder.h"
#include "Scene/Application.h"
#include "Settings/FeatureToggles.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Common/RootCameras.h"
#include "Shell/Dialogs/EmptyDialog.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Ibo {

using namespace Jub::DI;
using namespace UI::Root;

namespace {

// What the player presses stands in the report of a crash.
class UICrashlyticsLogger final : public Mvvm::IUILogger {
public:
    explicit UICrashlyticsLogger(std::shared_ptr<Crashlytics::ICrashlytics> crashlytics)
        : _crashlytics(std::move(crashlytics)) {}

    void Info(const String& message) override { _crashlytics->Breadcrumbs(message); }

private:
    std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
};

std::shared_ptr<Preferences> OpenPreferences(IScope&) {
    const String path = Folders::Current().config + "/preferences";
    auto preferences = std::make_shared<Preferences>(path);
    if (preferences->Damage() != nullptr)
        LOG_AS(AppLogger, Error, "{0} can't be read: {1}", path, preferences->Damage());
    return preferences;
}

std::shared_ptr<Localization::Localization> ReadTexts(IScope&) {
    const Localization::Locale english{"en"};
    return std::make_shared<Localization::Localization>(Localization::LocaleGetters::GetLocale(english),
        std::make_shared<Localization::ResourcesLocalizationSource>("LocaleMap"));
}

StartHangWatchdog MakeWatchdog(IScope& scope) {
    return [watchdog = scope.Resolve<Features::AnrController::IANRController>(), isStarted = false](
               const auto& settings) mutable {
        if (!std::exchange(isStarted, true))
            watchdog->Start(settings.enabled, settings.killOnNotRespond, settings.timeoutMilliseconds);
    };
}

std::shared_ptr<Pooling::IGameObjectPool> MakePool(IScope& scope) {
    const auto preset = scope.Resolve<Common::QualitySettings::QelQualitySettings>()->currentPreset();
    return std::make_shared<ProjectGameObjectPool>(preset && preset->_isLowPreset);
}

// What all views find around them.
std::shared_ptr<Mvvm::BindingContext> MakeBindingContext(IScope& scope) {
    auto context = std::make_shared<Mvvm::BindingContext>();
    context->Register(scope.Resolve<ILocalization>());
    context->Register(scope.Resolve<ITimeContext>());
    context->Register(scope.Resolve<Pooling::IGameObjectPool>());
    context->Register<Mvvm::IUILogger>(
        std::make_shared<UICrashlyticsLogger>(scope.Resolve<Crashlytics::ICrashlytics>()));
    context->Register(std::make_shared<Mvvm::MvvmSettings>());
    const auto assets = std::make_shared<Features::DLC::Providers::DlcMvvmAssetProviderAdapter>(
        scope.Resolve<Features::DLC::Providers::IAssetProvider>());
    context->Register<Mvvm::IAssetProvider>(assets);
    context->Register<Mvvm::IAsyncAssetProvider>(assets);
    context->Register(scope.Resolve<Features::DLC::INetworkImageProvider>());
    context->Register<FeatureToggles>([own = OwnScope(scope)] { return own->Resolve<FeatureToggles>(); });
    context->Register<OpenUrl>([own = OwnScope(scope)] { return own->Resolve<OpenUrl>(); });
    SoundRegistrator::AddToViews(scope, *context);
    // The context owns the binder, so the binder must not own the context.
    context->Register(std::make_shared<Jub::RxMvvm::TypedBinder>(
        std::shared_ptr<const Mvvm::BindingContext>(std::shared_ptr<void>(), context.get())));
    return context;
}

} // namespace

void RootRegistrator::RegisterRoot(IScopeConfiguration& scope) {
    scope.Share<Preferences>(OpenPreferences);
    Crashlytics::RegisterCrashlytics(scope);
    scope.Share<StartHangWatchdog>(MakeWatchdog);
    scope.Share<Localization::Localization>(ReadTexts);
    scope.Register<ILocalization>([](IScope& services) { return services.Resolve<Localization::Localization>(); });
    scope.Register<ApplicationQuit>([](IScope&) { return ApplicationQuit([] { Application::Get().Quit(); }); });
    scope.Register<OpenUrl>([](IScope&) { return OpenUrl(OpenUrlInBrowser); });

    scope.Bind<IRulesExecutionListener>();
    scope.Bind<Meta::TimeManager>();
    scope.Register<ITimeContext>([](IScope& services) { return services.Resolve<Meta::TimeManager>(); });
    scope.Bind<ICorePersistentSettings, CorePersistentSettings>();

    scope.Register<int32_t>("DialogCloseTimeout", [](IScope&) { return 3000; });
    scope.Bind<RootViewModel>();
    RegisterEmptyDialog(scope);
    GenericWindow::RegisterGenericWindows(scope);
    scope.Register<IRootViewModel>([](IScope& services) { return services.Resolve<RootViewModel>(); });
    scope.Bind<RootCamerasViewModel>();
    scope.Share<Pooling::IGameObjectPool>(MakePool);
    SoundRegistrator::Register(scope);
    scope.Share<Mvvm::BindingContext>(MakeBindingContext);
    scope.Register<Jub::RxMvvm::TypedBinder>(
        [](IScope& services) { return services.Resolve<Mvvm::BindingContext>()->Get<Jub::RxMvvm::TypedBinder>(); });
    RootScopeEntry::RegisterAll(scope);
}

} // namespace Kvd::Ibo
