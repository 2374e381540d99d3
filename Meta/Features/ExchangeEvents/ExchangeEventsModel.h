/*
 * Makes the popup, status and report actions of exchange events available as commands. The checks
 * on their order are in ExchangeEventsRules, which throws.
 */
#pragma once
#include "ExchangeEvents/ExchangeEventsRules.h"
#include "Rules/Command.h"

namespace Kvd::ExchangeEvents::Model {

class ExchangeEventsModel final : public FeatureModel<ExchangeEventsRules, "exchangeEvents"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(OnPopupShown, eventId);
    COMMAND(MarkStatusAsShown, eventId);
    COMMAND(ClaimCompleteRewardsReport, reportId);
};

} // namespace Kvd::ExchangeEvents::Model

using Kvd::ExchangeEvents::Model::ExchangeEventsModel;
