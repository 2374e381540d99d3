#pragma once
#include "Purchases/IapModel.h"

namespace Kvd::Features::IapStore::Model {

// The prices of products for real money, as labels show them.
class IapStoreModel final {
public:
    explicit IapStoreModel(std::shared_ptr<IIapModel> iap) : _iap(std::move(iap)) {}

    bool IsLoading(Ref<IapPriceRef> price) const { return _iap->IsLoading(price->iapRef); }
    bool IsLoading(Ref<SubscriptionPlanRef> plan) const { return _iap->IsLoading(plan); }
    bool IsLoaded(Ref<IapPriceRef> price) const { return _iap->IsLoaded(price->iapRef); }
    bool IsLoaded(Ref<SubscriptionPlanRef> plan) const { return _iap->IsLoaded(plan); }
    String GetPriceString(Ref<IapPriceRef> price) const { return _iap->GetPriceString(price->iapRef); }
    String GetPriceString(Ref<SubscriptionPlanRef> plan) const { return _iap->GetPriceString(plan); }

private:
    const std::shared_ptr<IIapModel> _iap;
};
using IIapStoreModel = IapStoreModel;

} // namespace Kvd::Features::IapStore::Model

using Kvd::Features::IapStore::Model::IIapStoreModel;
