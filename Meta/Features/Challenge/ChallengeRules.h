#pragma once
#include "Current/Challenges.h"
#include "Records/Challenges.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Rules/Runs/GameResult.h"

namespace Kvd::Challenge::Rules {

enum class ChallengeRewardClaimError : int32_t { None, NotInitialized, NotCompleted, AlreadyClaimed };
DESCRIBED(ChallengeRewardClaimError)

// Periodic challenges whose difficulties are won one after the other. An expired challenge stays until its unclaimed
// rewards are paid.
class ChallengeRules final : public IStartupRules, public IUpdateRules {
public:
    explicit ChallengeRules(PlayRules& rules);

    bool IsFeatureEnabled() const { return Config() && !Config()->killSwitch; }
    bool IsFeatureAvailable() const;
    bool HasExpiredChallenges() const { return !_challenges.Where(&ChallengeState::isExpired, true).IsEmpty(); }
    List<ChallengeId> GetActiveChallenges() const {
        return IdsOf(_challenges.Where(&ChallengeState::isExpired, false));
    }

    bool Exists(ChallengeId id) const { return bool(_challenges.Find(id)); }
    Ref<ChallengeRef> GetChallengeRef(ChallengeId id) const { return _challenges.Get(id)->challengeRef; }
    const InventoryItemsPrice& GetGameplayPrice(ChallengeId id) const { return GetChallengeRef(id)->gameplayPrice; }
    bool IsExpired(ChallengeId id) const { return _challenges.Get(id)->isExpired; }
    std::optional<DateTime> GetChallengeExpireTime(ChallengeId id) const {
        return _rules.taskRules.GetNextUpdateTime(_challenges.Get(id)->expireTask);
    }
    std::optional<TimeSpan> GetTimeLeftUntilExpire(ChallengeId id) const {
        return _rules.taskRules.GetTimeLeft(_challenges.Get(id)->expireTask);
    }
    static int32_t GetTotalTryCount(Ref<ChallengeRef> challenge) { return challenge->tryCount; }
    bool TriesEnabled(ChallengeId id) const { return GetChallengeRef(id)->tryCount > 0; }
    // Returns the tries that are left. Without a limit, that is the largest number until the last difficulty is won,
    // then 0.
    int32_t GetTryCount(ChallengeId id) const;
    bool CanClaimAnyReward(ChallengeId id) const;

    List<ChallengeDifficultyId> GetDifficulties(ChallengeId id) const {
        return IdsOf(_difficulties.Where(&ChallengeDifficultyState::challengeId, id));
    }
    ChallengeDifficultyId GetCurrentDifficulty(ChallengeId id) const {
        return _challenges.Get(id)->currentDifficultyId;
    }
    Ref<RegionRef> GetRegionForCurrentDifficulty(ChallengeId id) const { return GetRegion(GetCurrentDifficulty(id)); }
    Ref<ElementalDamageTagRef> GetElementalDamageTagForCurrentDifficulty(ChallengeId id) const {
        return GetElementalDamageTag(GetCurrentDifficulty(id));
    }

    ChallengeId GetChallengeIdByDifficulty(ChallengeDifficultyId id) const {
        return _difficulties.Get(id)->challengeId;
    }
    Ref<ChallengeDifficultyRef> GetDifficultyRef(ChallengeDifficultyId id) const {
        return _difficulties.Get(id)->difficultyRef;
    }
    Ref<RegionRef> GetRegion(ChallengeDifficultyId id) const { return _difficulties.Get(id)->regionRef; }
    Ref<ElementalDamageTagRef> GetElementalDamageTag(ChallengeDifficultyId id) const {
        return _difficulties.Get(id)->elementalDamageTagRef;
    }
    const List<Ref<MutatorRef>>& GetDifficultyMutators(ChallengeDifficultyId id) const {
        return _difficulties.Get(id)->mutators;
    }
    List<InventoryItemCountPair> GetDifficultyRewards(ChallengeDifficultyId id) const {
        return GetDifficultyRef(id)->rewards.GetItems();
    }
    bool IsDifficultyUnlocked(ChallengeDifficultyId id) const { return _difficulties.Get(id)->isUnlocked; }
    bool IsDifficultyCompleted(ChallengeDifficultyId id) const { return _difficulties.Get(id)->isCompleted; }
    bool IsRewardClaimed(ChallengeDifficultyId id) const { return _difficulties.Get(id)->isClaimed; }
    ChallengeRewardClaimError CanClaimReward(ChallengeDifficultyId id) const;

    InventoryGiveReport ClaimReward(ChallengeDifficultyId id);
    // Takes the price and a try; throws when either is lacking.
    void StartGameplay(ChallengeId id);
    // Pays and removes all expired challenges. With the kill switch on, they are removed unpaid.
    InventoryGiveReport ClaimExpiredChallenges();

    // Ignores results of other modes and of challenges that are gone.
    void ApplyGameplayResults(const GameResultForPlayerPayload& result);

private:
    void Start() override;
    void Update() override;

    Ref<ChallengeFeatureConfigRef> Config() const;
    Tracked<ChallengeDifficultyState> FindDifficulty(ChallengeId id, Ref<ChallengeDifficultyRef> difficulty) const;
    void AddNewChallenges();
    void AddMissingDifficulties(ChallengeId id);
    void SelectFirstOpenDifficulty(ChallengeId id);

    PlayRules& _rules;
    TrackedTable<ChallengeState> _challenges;
    TrackedTable<ChallengeDifficultyState> _difficulties;
};

} // namespace Kvd::Challenge::Rules

using Kvd::Challenge::Rules::ChallengeRewardClaimError;
using Kvd::Challenge::Rules::ChallengeRules;
