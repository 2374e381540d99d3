#include "Partners/FBWrapper.h"
#include "Partners/GdprWrapper.h"
#include "Partners/GeoIpInfo.h"
#include "Partners/LocalPartnerSdk.h"
#include "Partners/OLVATracker.h"
#include "Partners/OlvaDevice.h"
#include "Partners/OlvaServerData.h"
#include "Partners/PlayGameServices.h"
#include "Partners/TarnlineSupport.h"
#include "Partners/TcfService.h"
#include "Screens/Account/LoginFlowRegistration.h"
#include "Server/NewTransport/AdvertismentIdentifier.h"
#include "Shell/Common/Hints.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Ibo {

namespace {

using Jub::DI::IScope;

std::shared_ptr<ITcfService> MakeConsentService(IScope& scope) {
    using namespace Features::TcfManagement::Services;
    const auto settings = scope.Resolve<PartnerSettings>();
    if (!settings->isTcfEnable) return std::make_shared<NoOpTcfService>();
    return std::make_shared<DidomiTcfService>(scope.Resolve<IPartnerSdk>(), scope.Resolve<Preferences>(), settings);
}

std::shared_ptr<ITarnlineSupport> MakeSupport(IScope& scope) {
    return std::make_shared<ITarnlineSupport>(scope.Resolve<IPartnerSdk>(), scope.Resolve<ILocalization>(),
        scope.Resolve<Preferences>(),
        [showHint = scope.Resolve<ShowLocalizedTextHint>()] { (*showHint)("LID_SUPPORT_NOT_AVAILABLE"); });
}

Async<String> ReadAdvertisingId(std::shared_ptr<IOlvaDevice> device) {
    co_await device->RequestAuthorization({});
    co_return device->IDFA();
}

const RootScopeEntry partnersRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<IPartnerSdk>([](Jub::DI::IScope& services) {
        const auto sdk = std::make_shared<OLVA::LocalPartnerSdk>();
        sdk->preferences = services.Resolve<Preferences>();
        return sdk;
    });
    scope.Share<PartnerSettings>([](IScope&) { return PartnerSettings::Load(); });
    scope.Bind<IOlva>();
    scope.Bind<IOlvaDevice>();
    scope.Bind<OLVA::OLVATracker>();
    scope.Bind<IGdpr>();
    scope.Bind<IFacebook>();
    scope.Bind<IGeoIpInfo>();
    scope.Bind<PlayGameServices>();
    scope.Share<ITcfService>(MakeConsentService);
    scope.Share<ITarnlineSupport>(MakeSupport);

    scope.Bind<Features::Olva::OlvaServerData>();
    scope.Register<Features::OfflineServer::Bonuses::IBonusSource>(
        [](IScope& services) { return services.Resolve<Features::Olva::OlvaServerData>(); });
    scope.Register<LoginFlow::ShowSupport>([](IScope& services) {
        return LoginFlow::ShowSupport(
            [support = services.Resolve<ITarnlineSupport>()] { support->Show(Support::WidgetPage::Home); });
    });
    scope.Share<LoginFlow::PlatformCredentialsSource>([](IScope& services) {
        return std::make_shared<LoginFlow::PlatformCredentialsSource>(LoginFlow::CredentialsType::GooglePlay,
            std::bind_front(&PlayGameServices::SignIn, services.Resolve<PlayGameServices>()),
            services.Resolve<Preferences>());
    });
    using Fyr::Meta::Protocol::RequestAdvertisingId;
    scope.Register<RequestAdvertisingId>([](IScope& services) {
        return RequestAdvertisingId(std::bind_front(ReadAdvertisingId, services.Resolve<IOlvaDevice>()));
    });
});

} // namespace

} // namespace Kvd::Ibo
