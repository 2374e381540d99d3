#pragma once
#include "Rules/Command.h"
#include "Talents/TalentsReminderRules.h"

namespace Kvd::Features::TalentsReminder::Model {

class TalentsReminderModel final : public FeatureModel<TalentsReminderRules, "talentsReminder"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(IncrementReminderCounter);
};

} // namespace Kvd::Features::TalentsReminder::Model

using Kvd::Features::TalentsReminder::Model::TalentsReminderModel;
