#include "Screens/Advertising/AdvertisingWindows.h"

#include "Screens/Advertising/InterstitialViewModel.h"
#include "Text/Format.h"

namespace Kvd::Advertising::Presentation {

DESCRIBE(InterstitialViewModel, PROPERTIES(IsFeatureAvailable))
DESCRIBE(AdPlacementStatusViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(needTcfConsent, isReady, isOnCooldown, isPlacementNotReady, isNotLoaded,
        isAdInProgress, label, adPlacementRef, adStatus, cooldownTimeRemaining, isSkipEnabled))
DESCRIBE(IdfaTrackingRequestWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(isTrackingAllowed) ACTIONS(AllowTracking, Close))
DESCRIBE(AdPlacementStatusWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(placements) ACTIONS(Close))
DESCRIBE(InterstitialPlacementViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(interstitialAdId, placementRef, label, isOnCooldown, isTriggered))
DESCRIBE(InterstitialPlacementStatusViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(interstitials) ACTIONS(Close))

String AdPlacementStatusViewModel::label() const {
    return Format("{0} ({1}):", adPlacementRef->name.value(), static_cast<int32_t>(adPlacementRef.Hash()));
}

AdPlacementStatusWindowViewModel::AdPlacementStatusWindowViewModel(
    std::shared_ptr<AdPlacementStatusViewModelFactory> makeRow, std::shared_ptr<IAdShowModel> ads,
    std::shared_ptr<MetaModel> meta)
    : placements(
          decltype(placements)::element_type::Create([ads] { return ads->GetAllPlacementRefs(); }, *makeRow, meta)) {}

InterstitialPlacementStatusViewModel::InterstitialPlacementStatusViewModel(std::shared_ptr<InterstitialAdModel> model)
    : interstitials(decltype(interstitials)::element_type::Create(
          [model] { return model->rules.GetAllActiveInterstitials(); }, [model](InterstitialAdId id) {
              return std::make_shared<InterstitialPlacementViewModel>(id, model);
          }, model)) {}

} // namespace Kvd::Advertising::Presentation
