#include "Adverts/IronSourceMediator.h"
#include "Adverts/XMediator.h"
#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/Advertising/AdvertisingWindows.h"
#include "Screens/Advertising/InEditorIronSourceMediator.h"
#include "Screens/Advertising/InterstitialService.h"
#include "Screens/Advertising/RewardedAdEventsNotifier.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Advertising {

namespace {

using Jub::DI::IScope;
using namespace Mediators;
using namespace Presentation;

template<class Mediator, class Record>
std::shared_ptr<IAdMediator> CreateSdkMediator(IScope& scope, const Record& record) {
    const auto sdk = scope.Resolve<IPartnerSdk>();
    if (sdk->HasModule(Mediator::Module))
        return std::make_shared<Mediator>(record, *scope.Resolve<String>("playerId"), sdk, scope.Resolve<AdSdkState>());
    return std::make_shared<InEditorIronSourceMediator>(scope.Resolve<ShowGenericWindow>(),
        scope.Resolve<MetaModel>()->rules.configRef.advertisingFeatureConfig->inEditorAdWindowRef);
}

// Creates the mediator that the static data names for the player's partner.
std::shared_ptr<IAdMediator> CreateMediator(IScope& scope) {
    const Ref<AdMediatorRef> record = scope.Resolve<MetaModel>()->rules.Get<AdShowRules>().GetAdMediatorRef();
    if (const auto own = record.As<XMediatorRef>()) return CreateSdkMediator<XMediator>(scope, *own);
    if (const auto own = record.As<IronSourceMediatorRef>()) return CreateSdkMediator<IronSourceMediator>(scope, *own);
    if (record.As<NoOpAdMediatorRef>()) return std::make_shared<NoOpAdMediator>();
    throw NotSupportedException(Format("The '{0}' reference type is not supported.", TypeOf(*record).name));
}

Async<bool> AskForTracking(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, CancellationToken token) {
    const auto window = std::make_shared<IdfaTrackingRequestWindowViewModel>();
    co_await root->ShowDialog(window, true, token);
    co_return window->isTrackingAllowed();
}

const MetaScopeEntry advertisingRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<IAdMediator>(CreateMediator);
    scope.Bind<IAdvertisingService>();
    scope.Bind<IAdShowModel, Model::AdShowModel>();
    scope.Bind<IRewardedAdEventsNotifier, RewardedAdEventsNotifier>();
    scope.Bind<IIdfaTrackingService>();
    scope.Bind<IIdfaTrackingAuthorizer, OlvaIdfaTrackingAuthorizer>();
    scope.Share<RequestPermissionTrackIdfa>([](IScope& services) {
        return RequestPermissionTrackIdfa(
            std::bind_front(AskForTracking, services.Resolve<Ibo::UI::Root::IRootViewModel>()));
    });
    scope.BindFactory<AdPlacementStatusViewModelFactory, AdPlacementStatusViewModel>();
    BindWindow<ShowAdPlacementStatusWindow, AdPlacementStatusWindowViewModel>(scope);
    BindWindow<ShowInterstitialPlacementStatusWindow, InterstitialPlacementStatusViewModel>(scope);
    BindMetaService<InterstitialService>(scope);
});

} // namespace

} // namespace Kvd::Advertising
