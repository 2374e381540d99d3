#pragma once
#include "OfferwallClient/OfferwallModel.h"
#include "Purchases/IapStoreModel.h"
#include "Screens/Advertising/AdPlacementStatusViewModel.h"
#include "Screens/Store/IStorePriceViewModel.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Features::Store::Presentation {

class FreeStorePriceViewModel final : public IStorePriceViewModel {
public:
    FreeStorePriceViewModel(Ref<FreePriceRef> price, std::shared_ptr<MetaModel> meta)
        : IStorePriceViewModel(price, std::move(meta)), freePriceRef(price) {}

    const Ref<FreePriceRef> freePriceRef;
};
DESCRIBED(FreeStorePriceViewModel)

class InventoryStorePriceViewModel final : public IStorePriceViewModel {
public:
    InventoryStorePriceViewModel(Ref<InventoryPriceRef> price, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<InventoryPriceViewModelFactory> makePrice)
        : IStorePriceViewModel(price, std::move(meta)), inventoryPriceRef(price),
          inventoryPrice((*makePrice)(price->inventoryPrice)) {}

    const Ref<InventoryPriceRef> inventoryPriceRef;
    const std::shared_ptr<InventoryPriceViewModel> inventoryPrice;
};
DESCRIBED(InventoryStorePriceViewModel)

class IapStorePriceViewModel final : public IStorePriceViewModel {
public:
    IapStorePriceViewModel(Ref<IapPriceRef> price, std::shared_ptr<MetaModel> meta, std::shared_ptr<IIapStoreModel> iap)
        : IStorePriceViewModel(price, std::move(meta)), iapPriceRef(price), _iap(std::move(iap)) {}

    bool isLoading() const { return _iap->IsLoading(iapPriceRef); }
    bool isLoaded() const { return _iap->IsLoaded(iapPriceRef); }
    String priceString() const { return _iap->GetPriceString(iapPriceRef); }

    const Ref<IapPriceRef> iapPriceRef;

private:
    const std::shared_ptr<IIapStoreModel> _iap;
};
DESCRIBED(IapStorePriceViewModel)

class OfferwallPriceViewModel final : public IStorePriceViewModel {
public:
    OfferwallPriceViewModel(
        Ref<OfferwallPriceRef> price, std::shared_ptr<MetaModel> meta, std::shared_ptr<IOfferwallModel> offerwall)
        : IStorePriceViewModel(price, std::move(meta)), offerwallPriceRef(price), _offerwall(std::move(offerwall)) {}

    bool isLoading() const { return _offerwall->isLoading(); }
    bool isAvailable() const { return _offerwall->isAvailable(); }

    const Ref<OfferwallPriceRef> offerwallPriceRef;

private:
    const std::shared_ptr<IOfferwallModel> _offerwall;
};
DESCRIBED(OfferwallPriceViewModel)

// Finds the placement whose adverts pay a price.
struct AdsStoreModel {
    Ref<AdPlacementRef> GetPlacement(Ref<AdsPriceRef> price) const { return price->placementRef; }
};
using IAdsStoreModel = AdsStoreModel;

class AdsStorePriceViewModel final : public IStorePriceViewModel {
public:
    AdsStorePriceViewModel(Ref<AdsPriceRef> price, std::shared_ptr<MetaModel> meta, std::shared_ptr<IAdsStoreModel> ads,
        std::shared_ptr<AdPlacementStatusViewModelFactory> makePlacement)
        : IStorePriceViewModel(price, std::move(meta)), adsPriceRef(price),
          placement((*makePlacement)(ads->GetPlacement(price))) {}

    bool isReady() const { return placement->isReady(); }
    bool isOnCooldown() const { return placement->isOnCooldown(); }
    bool isSkipEnabled() const { return placement->isSkipEnabled(); }
    TimeSpan cooldownTimeRemaining() const { return placement->cooldownTimeRemaining().value_or(TimeSpan()); }

    const Ref<AdsPriceRef> adsPriceRef;
    const std::shared_ptr<AdPlacementStatusViewModel> placement;
};
DESCRIBED(AdsStorePriceViewModel)

} // namespace Kvd::Features::Store::Presentation
