#pragma once
#include "BattlePass/BattlePassIds.h"
#include "Current/BattlePass.h"
#include "Records/BattlePass.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Rules/Tasks/VisitedPeriods.h"

namespace Kvd::BattlePass::Rules {

enum class BattlePassClaimResult : int32_t { Ok, AlreadyClaimed, NotEnoughPoints, PremiumNotPurchased };
DESCRIBED(BattlePassClaimResult)

// Seasons of milestones with a common and a premium track. Progress is the amount of the pass's experience currency.
// The end of a season pays whatever was left unclaimed.
class BattlePassRules final : public IUpdateRules {
public:
    explicit BattlePassRules(PlayRules& rules);

    bool IsFeatureAvailable() const;
    const List<Ref<BattlePassRef>>& GetEvents() const { return _rules.reference->GetAll<BattlePassRef>(); }
    // Returns the pass whose current or next season ends first, or none.
    Ref<BattlePassRef> GetCurrentOrNextBattlePassRef() const;
    bool IsActive(Ref<BattlePassRef> pass) const;
    List<BattlePassId> GetActiveBattlePassIds() const {
        return IdsOf(_passes.Where(&BattlePassState::isExpired, false));
    }
    // The only query that accepts the id of a pass that is gone.
    bool IsExpired(BattlePassId id) const { return !_passes.Find(id) || _passes.Get(id)->isExpired; }
    Ref<BattlePassRef> GetBattlePassRef(BattlePassId id) const { return _passes.Get(id)->battlePassRef; }
    DateTime GetStartTime(BattlePassId id) const;
    DateTime GetExpireTime(BattlePassId id) const;
    TimeSpan GetTimeLeftUntilExpire(BattlePassId id) const {
        return std::max(GetExpireTime(id) - _rules.utcTime(), TimeSpan());
    }
    bool IsPremiumPurchased(BattlePassId id) const { return _passes.Get(id)->premiumPurchased; }
    bool IsStartupDialogShown(BattlePassId id) const { return _passes.Get(id)->isStartupDialogShown; }

    // Milestones. One is reached at the target of the one before it, so the first is reached from the start.
    List<BattlePassMilestoneRefId> GetMilestones(BattlePassId id) const;
    Ref<BattlePassMilestoneRef> GetBattlePassMilestoneRef(BattlePassMilestoneRefId id) const {
        return GetBattlePassRef(id.passId)->milestones[id.index];
    }
    // Returns the first whose target lies ahead, or else the last.
    BattlePassMilestoneRefId GetCurrentMilestone(BattlePassId id) const;
    bool IsMilestoneCurrent(BattlePassMilestoneRefId id) const { return id == GetCurrentMilestone(id.passId); }
    bool IsMilestoneReached(BattlePassMilestoneRefId id) const {
        return GetTotalProgress(id.passId) >= GetPreviousTarget(id);
    }
    int32_t GetMilestoneTargetProgress(BattlePassMilestoneRefId id) const {
        return GetBattlePassMilestoneRef(id)->targetProgress;
    }
    // Returns progress or target of a milestone, counted from the previous milestone's target.
    int32_t GetMilestoneDistinctTargetProgress(BattlePassMilestoneRefId id) const {
        return GetMilestoneTargetProgress(id) - GetPreviousTarget(id);
    }
    int32_t GetMilestoneCurrentProgress(BattlePassMilestoneRefId id) const;

    // Rewards.
    List<BattlePassRewardId> GetCommonRewards(BattlePassMilestoneRefId id) const { return GetRewardIds(id, false); }
    List<BattlePassRewardId> GetPremiumRewards(BattlePassMilestoneRefId id) const { return GetRewardIds(id, true); }
    InventoryItemCountPair GetReward(BattlePassRewardId id) const;
    BattlePassClaimResult CanClaimReward(BattlePassRewardId id) const;
    bool HasRewardsToClaim(BattlePassId id) const;
    InventoryItemCountPair GetFinestReward(BattlePassId id) const;
    BattlePassRewardId GetFinestRewardId(BattlePassId id) const;
    std::optional<BattlePassId> FindBattlePassIdByInventoryRef(Ref<InventoryRef> item) const;

    // Boosts that the store sells.
    List<BattlePassPremiumBoostId> GetPremiumBoosts(BattlePassId id) const;
    Ref<BattlePassPremiumBoostRef> GetPremiumBoost(BattlePassPremiumBoostId id) const {
        return GetBattlePassRef(id.passId)->premiumBoostItems[id.index];
    }
    // Throws when the product is not in the catalogue, as do the two queries after it.
    StoreProductId GetPremiumBoostStoreProductId(BattlePassPremiumBoostId id) const;
    // Returns the product's rewards besides experience and the premium itself.
    List<InventoryItemCountPair> GetInstantPremiumBoostRewards(BattlePassPremiumBoostId id) const;
    // Returns the premium rewards that could be claimed after buying the boost.
    List<InventoryItemCountPair> GetPremiumBoostRewards(BattlePassPremiumBoostId id) const;
    List<BattlePassLevelBoostId> GetLevelBoosts(BattlePassId id) const;
    Ref<BattlePassLevelBoostRef> GetLevelsBoost(BattlePassLevelBoostId id) const {
        return GetBattlePassRef(id.passId)->levelBoostItems[id.index];
    }
    std::optional<StoreProductId> GetLevelsBoostStoreProductId(BattlePassLevelBoostId id) const;

    // What the end of a season paid, kept until it was shown.
    List<BattlePassCompleteId> GetCompleteBattlePassIds() const { return IdsOf(_completed.All()); }
    Ref<BattlePassRef> GetBattlePassRef(BattlePassCompleteId id) const { return _completed.Get(id)->battlePassRef; }
    std::shared_ptr<const InventoryGiveReport> GetReport(BattlePassCompleteId id) const {
        return _completed.Get(id)->report;
    }

    // Throws unless `CanClaimReward` is Ok.
    InventoryGiveReport ClaimReward(BattlePassRewardId id);
    InventoryGiveReport ClaimAllRewards(BattlePassId id);
    void Cheat_CompleteBattlePass(BattlePassId id) { Complete(id); }
    void SetStartupDialogIsShown(BattlePassId id) { _passes.Get(id).Set(&BattlePassState::isStartupDialogShown, true); }
    // Only drops the report; the rewards were given when the season ended.
    void ClaimBattlePassComplete(BattlePassCompleteId id) { _completed.Remove(id); }

private:
    using Track = List<Ref<BattlePassRewardItemRef>>;

    void Update() override;

    Ref<SchedulePeriodRef> GetSeason(BattlePassId id) const;
    bool IsSeasonOver(BattlePassId id) const;
    int32_t GetTotalProgress(BattlePassId id) const;
    int32_t GetPreviousTarget(BattlePassMilestoneRefId id) const {
        return id.index == 0 ? 0 : GetMilestoneTargetProgress({id.passId, id.index - 1});
    }
    BattlePassMilestoneRefId GetMilestoneAt(BattlePassId id, int64_t progress) const;
    const Track& GetTrack(BattlePassMilestoneRefId id, bool isPremium) const;
    List<BattlePassRewardId> GetRewardIds(BattlePassMilestoneRefId id, bool isPremium) const;
    List<BattlePassRewardId> GetAllRewardIds(BattlePassId id) const;
    Tracked<BattlePassMilestoneState> FindClaims(BattlePassMilestoneRefId id) const;
    void SetClaimed(BattlePassMilestoneRefId id, bool isPremium);
    void TryActivate(Ref<BattlePassRef> pass);
    void Complete(BattlePassId id);
    void GivePremium(const BattlePassPremiumRef& premium, int64_t count, InventoryGiveReporter& reporter);

    PlayRules& _rules;
    TrackedTable<BattlePassState> _passes;
    TrackedTable<BattlePassMilestoneState> _claims;
    TrackedTable<BattlePassCompleteState> _completed;
    VisitedPeriods _visited;
};

} // namespace Kvd::BattlePass::Rules

using Kvd::BattlePass::Rules::BattlePassClaimResult;
using Kvd::BattlePass::Rules::BattlePassRules;
