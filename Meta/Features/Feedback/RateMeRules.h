#pragma once
#include "Current/Feedback.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::RateMe::Rules {

// When the player is asked to rate the game: after one of the triggers fires, a limited number of times, with a
// cooldown in between.
class RateMeRules final : public IStartupRules, public IUpdateRules {
public:
    explicit RateMeRules(PlayRules& rules);

    // Returns none when the player's platform has no configuration.
    Ref<RateMePlatformConfigRef> GetPlatformConfigRef() const;
    bool CanShow() const;
    // The reward is owed once, for the showing itself, whatever the player chooses.
    bool CanGiveReward() const { return HasReward() && !_state->isRateRewarded; }
    bool IsRewardPending() const { return _state->isRewardPending; }
    const InventoryRewards& GetRewards() const;

    // The commands throw when they come out of turn.
    void OnShowComplete();
    InventoryGiveReport GivePendingReward();
    // Ends the prompts for good.
    void OnRated();

private:
    void Start() override;
    void Update() override;

    bool IsPlatformAvailable() const;
    bool HasReward() const;

    PlayRules& _rules;
    Ref<RateMeConfigRef> _config;
    Tracked<RateMeState> _state;
    TrackedTable<RateMeTriggerState> _triggers;
};

} // namespace Kvd::Features::RateMe::Rules

using Kvd::Features::RateMe::Rules::RateMeRules;
