#include "BattlePass/BattlePassRules.h"

#include "BattlePass/BattlePassModel.h"
#include "Diagnostics/Log.h"
#include "Records/Currencies.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Records/Inventory.h"
#include "Records/Schedules.h"
#include "Records/Store.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Store/StoreCatalogRules.h"
#include "Text/Format.h"

namespace Kvd::BattlePass::Rules {

DESCRIBE(BattlePassClaimResult, VALUES(Ok, AlreadyClaimed, NotEnoughPoints, PremiumNotPurchased))

static const MetaFeature<BattlePassRules, BattlePassModel> battlePassFeature;

BattlePassRules::BattlePassRules(PlayRules& rules)
    : _rules(rules), _passes(rules.state), _claims(rules.state), _completed(rules.state), _visited(rules) {
    rules.inventory.Add<BattlePassPremiumRef>(
        [this](const auto& premium, int64_t count, auto& reporter) { GivePremium(premium, count, reporter); });
    rules.conditionRules.Add<BattlePassFeatureUnlockedConditionRef>(
        [this](const auto&) { return IsFeatureAvailable(); });
    rules.conditionRules.Add<BattlePassActiveConditionRef>(
        [this](const auto& condition) { return IsActive(condition.battlePassRef); });
    rules.taskRules.Add<WaitBattlePassExpireTaskRef>([](const auto& task, DateTime start) {
        const auto season = ScheduleRules::GetPeriodRef(*task.battlePassRef->scheduleRef, start);
        return season ? season->endDateTime : DateTime::Min;
    });
    rules.taskRules.Add<WaitTimeIntervalFromBattlePassStartedTaskRef>([](const auto& task, DateTime start) {
        const auto season = ScheduleRules::GetPeriodRef(*task.battlePassRef->scheduleRef, start);
        return season ? season->startDateTime + task.timeFromBattlePassStarted : DateTime::Max;
    });
}

bool BattlePassRules::IsFeatureAvailable() const {
    return _rules.Get<FeaturesBlockerRules>().IsUnlocked(_rules.configRef.battlePassFeatureConfig);
}

Ref<BattlePassRef> BattlePassRules::GetCurrentOrNextBattlePassRef() const {
    const DateTime now = _rules.utcTime();
    Ref<BattlePassRef> first;
    DateTime firstEnd = DateTime::Max;
    for (const Ref<BattlePassRef> pass : GetEvents())
        for (const Ref<SchedulePeriodRef> season : pass->scheduleRef->periods)
            if (season->endDateTime >= now && season->endDateTime < firstEnd) {
                first = pass;
                firstEnd = season->endDateTime;
            }
    return first;
}

bool BattlePassRules::IsActive(Ref<BattlePassRef> pass) const {
    const auto row = _passes.Find(&BattlePassState::battlePassRef, pass);
    return IsFeatureAvailable() && row && !row->isExpired;
}

// Returns the period in which the pass was activated, or none when the schedule has lost it.
Ref<SchedulePeriodRef> BattlePassRules::GetSeason(BattlePassId id) const {
    return ScheduleRules::GetPeriodRef(*GetBattlePassRef(id)->scheduleRef, _passes.Get(id)->activationTime);
}

bool BattlePassRules::IsSeasonOver(BattlePassId id) const {
    return _rules.Get<ScheduleRules>().IsOver(*GetBattlePassRef(id)->scheduleRef, _passes.Get(id)->activationTime);
}

DateTime BattlePassRules::GetStartTime(BattlePassId id) const {
    const Ref<SchedulePeriodRef> season = GetSeason(id);
    return season ? season->startDateTime : DateTime::UnixEpoch;
}

DateTime BattlePassRules::GetExpireTime(BattlePassId id) const {
    const Ref<SchedulePeriodRef> season = GetSeason(id);
    return season ? season->endDateTime : DateTime::UnixEpoch;
}

int32_t BattlePassRules::GetTotalProgress(BattlePassId id) const {
    return std::min<int64_t>(
        _rules.Get<CurrencyRules>().GetQuantity(GetBattlePassRef(id)->xpCurrency), std::numeric_limits<int32_t>::max());
}

List<BattlePassMilestoneRefId> BattlePassRules::GetMilestones(BattlePassId id) const {
    return IndexIdsOf<BattlePassMilestoneRefId>(GetBattlePassRef(id)->milestones, id);
}

BattlePassMilestoneRefId BattlePassRules::GetMilestoneAt(BattlePassId id, int64_t progress) const {
    const auto& milestones = GetBattlePassRef(id)->milestones;
    int32_t index = 0;
    while (index + 1 < milestones.Count() && milestones[index]->targetProgress <= progress) index++;
    return {id, index};
}

BattlePassMilestoneRefId BattlePassRules::GetCurrentMilestone(BattlePassId id) const {
    return GetMilestoneAt(id, GetTotalProgress(id));
}

int32_t BattlePassRules::GetMilestoneCurrentProgress(BattlePassMilestoneRefId id) const {
    const bool isPassFinished =
        GetCurrentMilestone(id.passId).index == GetBattlePassRef(id.passId)->milestones.Count() - 1;
    return isPassFinished ? GetMilestoneDistinctTargetProgress(id)
                          : GetTotalProgress(id.passId) - GetPreviousTarget(id);
}

const BattlePassRules::Track& BattlePassRules::GetTrack(BattlePassMilestoneRefId id, bool isPremium) const {
    const BattlePassMilestoneRef& milestone = *GetBattlePassMilestoneRef(id);
    return isPremium ? milestone.premiumRewards : milestone.commonRewards;
}

List<BattlePassRewardId> BattlePassRules::GetRewardIds(BattlePassMilestoneRefId id, bool isPremium) const {
    return IndexIdsOf<BattlePassRewardId>(GetTrack(id, isPremium), id, isPremium);
}

List<BattlePassRewardId> BattlePassRules::GetAllRewardIds(BattlePassId id) const {
    List<BattlePassRewardId> rewards;
    for (const BattlePassMilestoneRefId milestone : GetMilestones(id))
        for (const bool isPremium : {false, true}) rewards.AddRange(GetRewardIds(milestone, isPremium));
    return rewards;
}

InventoryItemCountPair BattlePassRules::GetReward(BattlePassRewardId id) const {
    const BattlePassRewardItemRef& item = *GetTrack(id.milestoneRefId, id.isPremium)[id.index];
    return {item.reward, item.count};
}

Tracked<BattlePassMilestoneState> BattlePassRules::FindClaims(BattlePassMilestoneRefId id) const {
    return _claims.Find(
        [=](const BattlePassMilestoneState& row) { return row.passId == id.passId && row.index == id.index; });
}

BattlePassClaimResult BattlePassRules::CanClaimReward(BattlePassRewardId id) const {
    using enum BattlePassClaimResult;
    if (id.isPremium && !IsPremiumPurchased(id.milestoneRefId.passId)) return PremiumNotPurchased;
    if (!IsMilestoneReached(id.milestoneRefId)) return NotEnoughPoints;
    const auto claims = FindClaims(id.milestoneRefId);
    return claims && (id.isPremium ? claims->isPremiumRewardClaimed : claims->isCommonRewardClaimed) ? AlreadyClaimed
                                                                                                     : Ok;
}

bool BattlePassRules::HasRewardsToClaim(BattlePassId id) const {
    return std::ranges::any_of(
        GetAllRewardIds(id), [this](auto reward) { return CanClaimReward(reward) == BattlePassClaimResult::Ok; });
}

InventoryItemCountPair BattlePassRules::GetFinestReward(BattlePassId id) const {
    const BattlePassRewardItemRef& finest = *GetBattlePassRef(id)->finestReward;
    return {finest.reward, finest.count};
}

BattlePassRewardId BattlePassRules::GetFinestRewardId(BattlePassId id) const {
    for (const BattlePassRewardId reward : GetAllRewardIds(id))
        if (GetTrack(reward.milestoneRefId, reward.isPremium)[reward.index] == GetBattlePassRef(id)->finestReward)
            return reward;
    throw InvalidOperationException("battle pass finest reward not specified");
}

std::optional<BattlePassId> BattlePassRules::FindBattlePassIdByInventoryRef(Ref<InventoryRef> item) const {
    for (const auto& pass : _passes.All())
        for (const BattlePassRewardId reward : GetAllRewardIds(pass.id()))
            if (GetReward(reward).item == item) return pass.id();
    return {};
}

List<BattlePassPremiumBoostId> BattlePassRules::GetPremiumBoosts(BattlePassId id) const {
    return IndexIdsOf<BattlePassPremiumBoostId>(GetBattlePassRef(id)->premiumBoostItems, id);
}

StoreProductId BattlePassRules::GetPremiumBoostStoreProductId(BattlePassPremiumBoostId id) const {
    const Ref<StoreProductRef> product = GetPremiumBoost(id)->storeProduct;
    if (const auto productId = _rules.Get<StoreCatalogRules>().GetStoreProductIdByRef(product)) return *productId;
    throw InvalidOperationException(
        Format("battle pass premium should have proper store product with id {0}", product->id));
}

List<InventoryItemCountPair> BattlePassRules::GetInstantPremiumBoostRewards(BattlePassPremiumBoostId id) const {
    List<InventoryItemCountPair> rewards =
        _rules.Get<StoreCatalogRules>().GetReward(GetPremiumBoostStoreProductId(id)).GetItems();
    const Ref<InventoryRef> experience = GetBattlePassRef(id.passId)->xpCurrency;
    rewards.RemoveIf([&](const InventoryItemCountPair& reward) {
        return reward.item == experience || reward.item.As<BattlePassPremiumRef>();
    });
    return rewards;
}

List<InventoryItemCountPair> BattlePassRules::GetPremiumBoostRewards(BattlePassPremiumBoostId id) const {
    const InventoryRewards& bought = _rules.Get<StoreCatalogRules>().GetReward(GetPremiumBoostStoreProductId(id));
    const int64_t progress = GetTotalProgress(id.passId) + bought.GetAmount(GetBattlePassRef(id.passId)->xpCurrency);
    const int32_t last = GetMilestoneAt(id.passId, progress).index;
    List<InventoryItemCountPair> rewards;
    for (int32_t index = 0; index <= last; index++)
        for (const BattlePassRewardId reward : GetPremiumRewards({id.passId, index})) rewards.Add(GetReward(reward));
    return rewards;
}

List<BattlePassLevelBoostId> BattlePassRules::GetLevelBoosts(BattlePassId id) const {
    return IndexIdsOf<BattlePassLevelBoostId>(GetBattlePassRef(id)->levelBoostItems, id);
}

std::optional<StoreProductId> BattlePassRules::GetLevelsBoostStoreProductId(BattlePassLevelBoostId id) const {
    return _rules.Get<StoreCatalogRules>().GetStoreProductIdByRef(GetLevelsBoost(id)->storeProduct);
}

void BattlePassRules::SetClaimed(BattlePassMilestoneRefId id, bool isPremium) {
    Tracked<BattlePassMilestoneState> claims = FindClaims(id);
    if (!claims) {
        claims = _claims.Add();
        claims.Set(&BattlePassMilestoneState::passId, id.passId);
        claims.Set(&BattlePassMilestoneState::index, id.index);
    }
    claims.Set(isPremium ? &BattlePassMilestoneState::isPremiumRewardClaimed
                         : &BattlePassMilestoneState::isCommonRewardClaimed,
        true);
}

InventoryGiveReport BattlePassRules::ClaimReward(BattlePassRewardId id) {
    const auto [passId, index] = id.milestoneRefId;
    InventoryRewards rewards;
    for (const auto item : GetTrack(id.milestoneRefId, id.isPremium))
        rewards._items.GetOrAdd(item->reward) += item->count;
    if (CanClaimReward(id) != BattlePassClaimResult::Ok)
        throw InvalidOperationException("CanClaimReward(rewardId) != BattlePassClaimResult.Ok");

    const bool isFirstClaim = !FindClaims(id.milestoneRefId);
    SetClaimed(id.milestoneRefId, id.isPremium);
    InventoryGiveReport report = _rules.inventory.Give(rewards);
    _rules.analytics
        ->StartEcoTransaction(id.isPremium ? EcoSource::PremiumBattlepassReward : EcoSource::BattlepassReward)
        ->LogEventItemsReceived(report.ToInventoryRewards(), index, id.isPremium);
    if (isFirstClaim) _rules.analytics->LogBattlePassMilestone(GetBattlePassRef(passId), GetSeason(passId), index);
    return report;
}

InventoryGiveReport BattlePassRules::ClaimAllRewards(BattlePassId id) {
    InventoryGiveReport report;
    for (const BattlePassRewardId reward : GetAllRewardIds(id))
        if (CanClaimReward(reward) == BattlePassClaimResult::Ok) report.Add(ClaimReward(reward));
    return report;
}

// A pass is marked expired in one pass of the update and completed in the next, so that quests see it end.
void BattlePassRules::Update() {
    for (const auto& row : _passes.Where(&BattlePassState::isExpired, true)) Complete(row.id());
    if (IsFeatureAvailable())
        for (const Ref<BattlePassRef> pass : GetEvents()) TryActivate(pass);
    for (Tracked<BattlePassState> row : _passes.All())
        if (IsSeasonOver(row.id())) row.Set(&BattlePassState::isExpired, true);
}

void BattlePassRules::TryActivate(Ref<BattlePassRef> pass) {
    if (_passes.Find(&BattlePassState::battlePassRef, pass) ||
        !ScheduleRules::GetPeriodRef(*pass->scheduleRef, _rules.utcTime()))
        return;
    // Activation resets the experience, by which a pass that has just ended is still to be paid.
    for (const auto& other : _passes.All())
        if (other->battlePassRef->xpCurrency == pass->xpCurrency && IsSeasonOver(other.id())) return;
    Tracked<BattlePassState> row = _passes.GetOrAdd(&BattlePassState::battlePassRef, pass);
    row.Set(&BattlePassState::activationTime, _rules.utcTime());
    _rules.Get<CurrencyRules>().ResetAmountAndTracker(pass->xpCurrency);

    const auto visited = _visited.Find(pass, *pass->scheduleRef, _rules.utcTime());
    if (!visited) return;
    for (const auto& end : _completed.Where(&BattlePassCompleteState::battlePassRef, pass)) // it was none
        _completed.Remove(end.id());
    row.Set(&BattlePassState::premiumPurchased, visited->premiumPurchased);
    row.Set(&BattlePassState::isStartupDialogShown, true);
    _rules.inventory.Give(InventoryRewards(pass->xpCurrency, visited->points));
    for (const int32_t index : visited->commonClaims) SetClaimed({row.id(), index}, false);
    for (const int32_t index : visited->premiumClaims) SetClaimed({row.id(), index}, true);
}

void BattlePassRules::Complete(BattlePassId id) {
    const Ref<BattlePassRef> pass = GetBattlePassRef(id);
    auto report = std::make_shared<InventoryGiveReport>(ClaimAllRewards(id));
    Tracked<BattlePassCompleteState> completed = _completed.Add();
    completed.Set(&BattlePassCompleteState::battlePassRef, pass);
    completed.Set(&BattlePassCompleteState::report, std::move(report));
    VisitedPeriodState left{.premiumPurchased = IsPremiumPurchased(id), .points = GetTotalProgress(id)};
    for (const auto& claims : _claims.Where(&BattlePassMilestoneState::passId, id)) {
        if (claims->isCommonRewardClaimed) left.commonClaims.Add(claims->index);
        if (claims->isPremiumRewardClaimed) left.premiumClaims.Add(claims->index);
        _claims.Remove(claims.id());
    }
    // A season that a cheat ends begins anew.
    if (IsExpired(id)) _visited.Leave(pass, *pass->scheduleRef, _passes.Get(id)->activationTime, left);
    _rules.Get<CurrencyRules>().ResetAmountAndTracker(pass->xpCurrency);
    _passes.Remove(id);
}

void BattlePassRules::GivePremium(const BattlePassPremiumRef& premium, int64_t count, InventoryGiveReporter& reporter) {
    Tracked<BattlePassState> row = _passes.Find(&BattlePassState::battlePassRef, premium.targetBattlePass);
    if (!row) return LOG(Error, "{0} gives nothing: its battle pass is over", premium.id);
    if (row->premiumPurchased) return;
    row.Set(&BattlePassState::premiumPurchased, true);
    reporter.WillGive(&premium, count);
}

} // namespace Kvd::BattlePass::Rules
