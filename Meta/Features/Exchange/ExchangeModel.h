/*
 * Offers the purchase of missing items as the command of a feature model, with the work done in
 * ExchangeRules.
 */
#pragma once
#include "Exchange/ExchangeRules.h"
#include "Rules/Command.h"

namespace Kvd::Exchange::Model {

class ExchangeModel final : public FeatureModel<ExchangeRules, "exchange"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(Exchange, price);
};

} // namespace Kvd::Exchange::Model

using Kvd::Exchange::Model::ExchangeModel;
