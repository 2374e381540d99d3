#pragma once
#include "Current/Advertising.h"
#include "Rules/PlayRules.h"

namespace Kvd::Advertising::Rules {

// The cooldowns of the placements of rewarded adverts.
class AdPlacementRules final : public IStartupRules, public IUpdateRules {
public:
    explicit AdPlacementRules(PlayRules& rules) : _rules(rules), _placements(rules.state) {}

    const List<Ref<AdPlacementRef>>& GetAllPlacementRefs() const;
    AdPlacementStatus GetAdPlacementStatus(Ref<AdPlacementRef> placement) const { return RowOf(placement)->status; }
    // Returns what is left of the cooldown: negative once it is over, none when time alone does not end it.
    std::optional<TimeSpan> GetCooldownTimeRemaining(Ref<AdPlacementRef> placement) const {
        return _rules.taskRules.GetTimeLeft(RowOf(placement)->useCooldownTask);
    }

    void SetCooldown(Ref<AdPlacementRef> placement);

private:
    void Start() override;
    void Update() override;

    Tracked<AdPlacementState> RowOf(Ref<AdPlacementRef> placement) const {
        return _placements.Get(&AdPlacementState::adPlacementRef, placement);
    }

    const PlayRules& _rules;
    TrackedTable<AdPlacementState> _placements;
};

} // namespace Kvd::Advertising::Rules

using Kvd::Advertising::Rules::AdPlacementRules;
using Kvd::Advertising::Rules::AdPlacementStatus;
