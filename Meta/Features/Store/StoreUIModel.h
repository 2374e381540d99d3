#pragma once
#include "Records/Store.h"
#include "Rules/ClientGameAnalytics.h"

namespace Kvd::Store::Model {

// Remembers, for analytics, from which place of the interface the next purchase starts.
class StoreUIModel final {
public:
    using Origin = StoreBuyOriginAnalytics;

    Origin buyOrigin() const { return _origin; }
    void ResetOrigin() { _origin = Origin::Unknown; }
    void OnCategorySelect(Ref<StoreCategoryRef> category) { _origin = category->trackingOrigin; }
    void OnOfferPopupShown() {
        if (_origin == Origin::Unknown) _origin = Origin::Popup;
    }
    void OnProductLocate(bool force = false) {
        if (force || _origin == Origin::Unknown) _origin = Origin::Carousel;
    }
    void OnArmorySidearmsShown() { _origin = Origin::Sidearms; }
    void OnBattlePassShown() { _origin = Origin::BattlePass; }
    void OnEventPassPurchaseShown() { _origin = Origin::Gameplay; }
    void OnInsufficientCurrencyWindowShown() { _origin = Origin::Gameplay; }
    void OnLandingIconClicked() { _origin = Origin::Landing; }

    EnergyStoreBuyOrigin energyStoreBuyOrigin() const { return _energyOrigin; }
    void ResetEnergyStoreBuyOrigin() { _energyOrigin = EnergyStoreBuyOrigin::Unknown; }
    void OnInsufficientEnergyHordeEvent() { _energyOrigin = EnergyStoreBuyOrigin::InsufficientEnergyHordeEvent; }

private:
    Origin _origin = Origin::Unknown;
    EnergyStoreBuyOrigin _energyOrigin = EnergyStoreBuyOrigin::Unknown;
};
using IStoreUIModel = StoreUIModel;

} // namespace Kvd::Store::Model

using Kvd::Store::Model::IStoreUIModel;
