#pragma once
#include "Adverts/AdShowModel.h"
#include "Records/Advertising.h"

namespace Kvd::Advertising::Presentation {

// Whether a rewarded advert can be watched at a placement, and if not, why.
class AdPlacementStatusViewModel final : public Mvvm::IVersioned {
public:
    AdPlacementStatusViewModel(Ref<AdPlacementRef> placement, std::shared_ptr<IAdShowModel> ads,
        std::shared_ptr<MetaModel> meta, std::shared_ptr<ITcfService> consent)
        : adPlacementRef(placement), _ads(std::move(ads)), _meta(std::move(meta)), _consent(std::move(consent)) {}

    int32_t version() const override { return _meta->version(); }

    Model::AdStatus adStatus() const { return _ads->GetAdStatus(adPlacementRef); }
    bool isReady() const { return adStatus() == Model::AdStatus::Ready; }
    bool isAdInProgress() const { return adStatus() == Model::AdStatus::AnotherAdInProgress; }
    bool isOnCooldown() const { return adStatus() == Model::AdStatus::PlacementOnCooldown; }
    bool isPlacementNotReady() const { return adStatus() == Model::AdStatus::PlacementNotReady; }
    bool isNotLoaded() const { return adStatus() == Model::AdStatus::NotLoaded; }
    bool needTcfConsent() const { return _consent->state() == TcfState::ConsentNotAccepted; }
    bool isSkipEnabled() const { return _ads->IsSkipEnabled(); }
    std::optional<TimeSpan> cooldownTimeRemaining() const { return _ads->GetCooldownTimeRemaining(adPlacementRef); }
    // Text for developers.
    String label() const;

    const Ref<AdPlacementRef> adPlacementRef;

private:
    const std::shared_ptr<IAdShowModel> _ads;
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<ITcfService> _consent;
};
DESCRIBED(AdPlacementStatusViewModel)

struct AdPlacementStatusViewModelFactory
    : std::function<std::shared_ptr<AdPlacementStatusViewModel>(Ref<AdPlacementRef>)> {
    using function::function;
};

} // namespace Kvd::Advertising::Presentation

using Kvd::Advertising::Presentation::AdPlacementStatusViewModel;
using Kvd::Advertising::Presentation::AdPlacementStatusViewModelFactory;
