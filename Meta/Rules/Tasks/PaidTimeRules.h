#pragma once
#include "Current/Calendar.h"
#include "Rules/PlayRules.h"

namespace Kvd::Meta::Rules {

// Things that the player is given for a time last as long as that, whatever dates the device has shown: no wrong one
// uses them up. Within a session they go by its clock alone. When a session starts, its date counts as right, and those
// of the sessions before it are judged anew.
class PaidTimeRules final : public IStartupRules {
public:
    explicit PaidTimeRules(PlayRules& rules) : _rules(rules), _clock(rules.state), _rows(rules.state) {}

    // Returns when something ends that was to end at this time, now that the player is given it for longer: from this
    // date on, or once the old time is over.
    DateTime Prolong(Ref<EntityRef> item, DateTime end, DateTime from, TimeSpan length);
    // Returns when that is by the dates known as this session starts.
    DateTime GetEnd(Ref<EntityRef> item, DateTime end);

private:
    using Row = Tracked<PaidTimeState>;

    void Start() override;
    void NoteDate(DateTime date);
    DateTime GetStart(const Row& time) const;
    bool IsBehind(const Row& dates, DateTime next) const;
    Row Add(DateTime start, TimeSpan length);

    PlayRules& _rules;
    Tracked<ClockState> _clock;
    TrackedTable<PaidTimeState> _rows;
};

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::PaidTimeRules;
