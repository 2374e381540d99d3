/*
 * Exposes the purchase of a revive as a command of the "revive" feature, which ReviveRules carries
 * out.
 */
#pragma once
#include "Revive/ReviveRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::Revive::Model {

class ReviveModel final : public FeatureModel<ReviveRules, "revive"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(PurchaseRevive, reviveRef, usedCount);
};

} // namespace Kvd::Features::Revive::Model

using Kvd::Features::Revive::Model::ReviveModel;
