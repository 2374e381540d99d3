#pragma once
#include "Current/Player.h"
#include "Records/Player.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::PlayerLevel::Rules {

// The player's level. Experience that is given raises it at once, and each level brings its rewards. Levels count from
// 0, experience from the start of the game.
class PlayerLevelRules {
public:
    explicit PlayerLevelRules(PlayRules& rules);

    int32_t GetLevelIndex() const;
    int32_t GetMaxLevelIndex() const { return _levels.Count() - 1; }
    int32_t GetClaimedLevelIndex() const { return _state->claimedLevelIndex; }
    int32_t GetLevelUps() const { return _state->levelUpCount; }

    int32_t GetExp() const;
    int32_t GetRequiredExp(int32_t levelIndex) const { return _levels[levelIndex]->requiredExp; }
    int32_t GetCurrentLevelRequiredExp() const;
    // Returns the experience that the next level requires; 0 at the last level.
    int32_t GetNextLevelRequiredExp() const;
    // The level that so much experience makes.
    int32_t CalculateLevelIndex(int32_t playerExp) const;
    // How much of the way from that level to the next is done, from 0 to 1.
    float GetLevelProgressByExp(int32_t playerExp) const;

    const List<Ref<PlayerLevelRef>>& GetLevelRefs() const { return _levels; }
    // What the levels have brought that the player has not been shown yet.
    InventoryRewards GetUnclaimedLevelsReward() const;
    // Notes that the player has seen the levels that he gained.
    void ClaimLevel();

private:
    void Give(const PlayerExpRef& item, int64_t count, InventoryGiveReporter& reporter);

    PlayRules& _rules;
    List<Ref<PlayerLevelRef>> _levels;
    Tracked<State::PlayerLevelState> _state;
};

} // namespace Kvd::Features::PlayerLevel::Rules

using Kvd::Features::PlayerLevel::Rules::PlayerLevelRules;
