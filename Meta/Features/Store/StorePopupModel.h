/*
 * Offers the recording of a shown popup as a command on the popup rules, identified by product.
 */
#pragma once
#include "Rules/Command.h"
#include "Store/StorePopupRules.h"

namespace Kvd::Store::Model {

class StorePopupModel final : public FeatureModel<StorePopupRules, "storePopup"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(OnPopupShown, productId);
};

} // namespace Kvd::Store::Model

using Kvd::Store::Model::StorePopupModel;
