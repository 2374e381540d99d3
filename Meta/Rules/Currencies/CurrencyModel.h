#pragma once
#include "Rules/Command.h"
#include "Rules/Currencies/CurrencyRules.h"

namespace Kvd::Currency::Model {

class CurrencyModel final : public FeatureModel<CurrencyRules, "currency"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(ResetTime, currencyRef);
    COMMAND(Exchange, entityRef, count);
};

} // namespace Kvd::Currency::Model

using Kvd::Currency::Model::CurrencyModel;
