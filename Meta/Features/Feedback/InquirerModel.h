/*
 * Offers the claim of a questionnaire or community reward as a command on top of InquirerRules.
 */
#pragma once
#include "Feedback/InquirerRules.h"
#include "Rules/Command.h"

namespace Kvd::Inquirer::Model {

class InquirerModel final : public FeatureModel<InquirerRules, "inquirer"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(Claim, tag);
};

} // namespace Kvd::Inquirer::Model

using Kvd::Inquirer::Model::InquirerModel;
