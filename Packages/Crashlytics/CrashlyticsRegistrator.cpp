#include "Crashlytics/CrashlyticsRegistrator.h"

#include "Crashlytics/ANRController.h"
#include "Crashlytics/CrashlyticsAggregator.h"
#include "Crashlytics/DeferredCrashlytics.h"
#include "Crashlytics/FreezeDetector.h"
#include "Crashlytics/LocalCrashlytics.h"
#include "Files/Folders.h"

namespace Kvd::Crashlytics {

using Jub::DI::IScope;

String ReportsFolder() { return Folders::Current().data + "/CrashReports"; }

void RegisterCrashlytics(Jub::DI::IScopeConfiguration& scope) {
    scope.Share<LocalCrashlytics>([](IScope&) { return std::make_shared<LocalCrashlytics>(ReportsFolder()); });
    scope.Register<ICrashlyticsAnalytics>([](IScope& services) { return services.Resolve<LocalCrashlytics>(); });
    scope.Register<Analytics::IAdImpressionAnalytics>(
        [](IScope& services) { return services.Resolve<LocalCrashlytics>(); });
    scope.Share<ICrashlytics>([](IScope& services) {
        std::vector<std::shared_ptr<ICrashlytics>> sinks{services.Resolve<LocalCrashlytics>()};
        return std::make_shared<DeferredCrashlytics>(std::make_shared<CrashlyticsAggregator>(std::move(sinks)));
    });
    scope.Share<Vitals::FreezeDetector>([](IScope&) {
        return std::make_shared<Vitals::FreezeDetector>(Folders::Current().cache + "/_freeze_check.txt");
    });
    scope.Bind<Features::AnrController::IANRController, Features::AnrController::ANRController>().ReuseNone();
}

} // namespace Kvd::Crashlytics
