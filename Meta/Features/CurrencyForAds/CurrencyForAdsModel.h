#pragma once
#include "CurrencyForAds/CurrencyForAdsRules.h"
#include "Records/Currencies.h"
#include "Rules/Command.h"

namespace Kvd::CurrencyForAds::Model {

class CurrencyForAdsModel final : public FeatureModel<CurrencyForAdsRules, "currencyForAds"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(StartPurchase, currencyRef, count);
};

} // namespace Kvd::CurrencyForAds::Model

using Kvd::CurrencyForAds::Model::CurrencyForAdsModel;
