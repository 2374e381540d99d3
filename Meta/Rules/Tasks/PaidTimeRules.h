#pragma once
#include "Current/Calendar.h"
#include "Rules/PlayRules.h"

namespace Kvd::Meta::Rules {

// Things that the player is given for a time last as long as that, whatever dates the device has shown: no wrong one
// uses them up, or makes them last longer. Within a session they go by its clock alone.
class PaidTimeRules final : public IStartupRules {
public:
    explicit PaidTimeRules(PlayRules& rules) : _rules(rules), _clock(rules.state), _times(rules.state) {}

    // Returns when something ends that was to end at this time, now that the player is given it for longer.
    DateTime Prolong(Ref<EntityRef> item, DateTime end, TimeSpan length);
    // Returns when that is by the dates known as this session started.
    DateTime GetEnd(Ref<EntityRef> item, DateTime end) const;

private:
    void Start() override;
    void CatchUp(DateTime now);

    PlayRules& _rules;
    Tracked<ClockState> _clock;
    TrackedTable<PaidTimeState> _times;
};

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::PaidTimeRules;
