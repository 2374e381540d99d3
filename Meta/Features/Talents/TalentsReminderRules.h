#pragma once
#include "Current/Talents.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::TalentsReminder::Rules {

// Limits how often the start of a run is interrupted to point at talents that can be bought.
class TalentsReminderRules {
public:
    explicit TalentsReminderRules(PlayRules& rules) : _rules(rules), _state(rules.state) {}

    bool IsReminderActive() const;
    // Throws unless the reminder is active.
    void IncrementReminderCounter();

private:
    PlayRules& _rules;
    Tracked<TalentsReminderState> _state;
};

} // namespace Kvd::Features::TalentsReminder::Rules

using Kvd::Features::TalentsReminder::Rules::TalentsReminderRules;
