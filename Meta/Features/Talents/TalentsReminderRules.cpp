#include "Talents/TalentsReminderRules.h"

#include "Records/GameConfig.h"
#include "Records/Talents.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"
#include "Talents/TalentsReminderModel.h"

namespace Kvd::Features::TalentsReminder::Rules {

static const MetaFeature<TalentsReminderRules, TalentsReminderModel> talentsReminderFeature;

bool TalentsReminderRules::IsReminderActive() const {
    const CheckTalentsRef& config = *_rules.configRef.checkTalentsConfigRef;
    return _state->reminderCounter < config.maxCheckCount && _rules.conditionRules.IsMet(config.activityCondition);
}

void TalentsReminderRules::IncrementReminderCounter() {
    if (!IsReminderActive())
        throw InvalidOperationException(
            "Failed to increment reminder counter. Ensure that you call IsReminderActive() first.");
    Increase(_state, &TalentsReminderState::reminderCounter);
}

} // namespace Kvd::Features::TalentsReminder::Rules
