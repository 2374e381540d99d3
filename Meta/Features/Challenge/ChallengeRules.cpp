#include "Challenge/ChallengeRules.h"

#include "Challenge/ChallengeModel.h"
#include "Challenge/ChallengeTrackerRules.h"
#include "Records/Campaign.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Records/GameFlow.h"
#include "Regions/EnabledRegion.h"
#include "Regions/RegionsRules.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Challenge::Rules {

DESCRIBE(ChallengeRewardClaimError, VALUES(None, NotInitialized, NotCompleted, AlreadyClaimed))

using Features::Arithmetics::Rules::RandomHelper;

static const MetaFeature<ChallengeRules, ChallengeModel> challengeFeature;

ChallengeRules::ChallengeRules(PlayRules& rules) : _rules(rules), _challenges(rules.state), _difficulties(rules.state) {
    rules.conditionRules.Add<ChallengeFeatureUnlockedConditionRef>(
        [this](const auto&) { return IsFeatureAvailable(); });
}

Ref<ChallengeFeatureConfigRef> ChallengeRules::Config() const { return _rules.configRef.challengeFeatureConfigRef; }

bool ChallengeRules::IsFeatureAvailable() const {
    return IsFeatureEnabled() && _rules.Get<FeaturesBlockerRules>().IsUnlocked(Config());
}

Tracked<ChallengeDifficultyState> ChallengeRules::FindDifficulty(
    ChallengeId id, Ref<ChallengeDifficultyRef> difficulty) const {
    return _difficulties.Find(
        [=](const ChallengeDifficultyState& row) { return row.challengeId == id && row.difficultyRef == difficulty; });
}

int32_t ChallengeRules::GetTryCount(ChallengeId id) const {
    if (TriesEnabled(id)) return _challenges.Get(id)->tryCount;
    return FindDifficulty(id, GetChallengeRef(id)->difficulties.Last())->isCompleted
               ? 0
               : std::numeric_limits<int32_t>::max();
}

bool ChallengeRules::CanClaimAnyReward(ChallengeId id) const {
    return std::ranges::any_of(GetDifficulties(id),
        [this](auto difficulty) { return CanClaimReward(difficulty) == ChallengeRewardClaimError::None; });
}

ChallengeRewardClaimError ChallengeRules::CanClaimReward(ChallengeDifficultyId id) const {
    using enum ChallengeRewardClaimError;
    if (IsRewardClaimed(id)) return AlreadyClaimed;
    return IsDifficultyCompleted(id) ? None : NotCompleted;
}

InventoryGiveReport ChallengeRules::ClaimReward(ChallengeDifficultyId id) {
    const ChallengeId challenge = GetChallengeIdByDifficulty(id);
    if (const auto error = CanClaimReward(id); error != ChallengeRewardClaimError::None)
        throw InvalidOperationException(
            Format("Failed to claim challenge {0} difficulty {1} with error {2}", challenge.id, id.id, Any(error)));
    _difficulties.Get(id).Set(&ChallengeDifficultyState::isClaimed, true);
    InventoryGiveReport report = _rules.inventory.Give(GetDifficultyRef(id)->rewards);
    _rules.analytics->StartEcoTransaction(EcoSource::Gameplay)
        ->LogItemsReceived(report.ToInventoryRewards().AsDictionary(), GetChallengeRef(challenge));
    return report;
}

void ChallengeRules::StartGameplay(ChallengeId id) {
    if (TriesEnabled(id) && GetTryCount(id) < 1)
        throw InvalidOperationException(Format("Challenge {0} has no tries left", id.id));
    _rules.inventory.Take(GetGameplayPrice(id));
    Increase(_challenges.Get(id), &ChallengeState::tryCount, -1);
    _rules.Get<ChallengeTrackerRules>().TrackGameplayStarted(
        GetChallengeRef(id), GetDifficultyRef(GetCurrentDifficulty(id)));
    _rules.Get<RegionsRules>().LogGameRunStart(GetRegionForCurrentDifficulty(id));
}

InventoryGiveReport ChallengeRules::ClaimExpiredChallenges() {
    InventoryGiveReport report;
    for (const auto& challenge : _challenges.Where(&ChallengeState::isExpired, true)) {
        for (const ChallengeDifficultyId difficulty : GetDifficulties(challenge.id())) {
            if (IsFeatureEnabled() && CanClaimReward(difficulty) == ChallengeRewardClaimError::None)
                report.Add(ClaimReward(difficulty));
            _difficulties.Remove(difficulty);
        }
        _challenges.Remove(challenge.id());
    }
    return report;
}

void ChallengeRules::ApplyGameplayResults(const GameResultForPlayerPayload& result) {
    if (!result.challengeId || !Exists(*result.challengeId)) return;
    const ChallengeId id = *result.challengeId;
    Tracked<ChallengeDifficultyState> difficulty = _difficulties.Get(GetCurrentDifficulty(id));
    _rules.Get<ChallengeTrackerRules>().TrackGameplayFinished(
        GetChallengeRef(id), difficulty->difficultyRef, result.status, result.lastPassedRoomIndex);
    if (result.status != GameResultStatus::Win) return;
    difficulty.Set(&ChallengeDifficultyState::isCompleted, true);
    SelectFirstOpenDifficulty(id);
}

// Adapts running challenges to static data that has changed.
void ChallengeRules::Start() {
    for (const auto& challenge : _challenges.All()) {
        AddMissingDifficulties(challenge.id());
        SelectFirstOpenDifficulty(challenge.id());
    }
}

void ChallengeRules::Update() {
    if (IsFeatureAvailable()) AddNewChallenges();
    for (Tracked<ChallengeState> challenge : _challenges.All())
        if (_rules.taskRules.IsCompleted(challenge->expireTask)) challenge.Set(&ChallengeState::isExpired, true);
}

void ChallengeRules::AddNewChallenges() {
    for (const Ref<ChallengeRef> challenge : _rules.reference->GetAll<ChallengeRef>()) {
        const List<ChallengeId> active = GetActiveChallenges();
        if (active.Count() >= Config()->activeChallengeLimit) return;
        if (std::ranges::any_of(active, [&](ChallengeId id) { return GetChallengeRef(id) == challenge; }) ||
            !_rules.conditionRules.IsMet(challenge->startConditionRef))
            continue;
        Tracked<ChallengeState> row = _challenges.Add();
        row.Set(&ChallengeState::expireTask, _rules.taskRules.Start(challenge->expireTask));
        row.Set(&ChallengeState::challengeRef, challenge);
        row.Set(&ChallengeState::tryCount, challenge->tryCount);
        AddMissingDifficulties(row.id());
        SelectFirstOpenDifficulty(row.id());
        _rules.inventory.Give(challenge->refreshItems);
    }
}

// The rolls are seeded by the period, so all players get the same mutators.
void ChallengeRules::AddMissingDifficulties(ChallengeId id) {
    const ChallengeRef& challenge = *GetChallengeRef(id);
    const int32_t period = _rules.taskRules.GetPeriodIndex(*challenge.expireTask);
    for (int32_t i = 0; i < challenge.difficulties.Count(); i++) {
        const Ref<ChallengeDifficultyRef> difficulty = challenge.difficulties[i];
        if (FindDifficulty(id, difficulty)) continue;
        const int32_t seed = RandomHelper::CombineSeed(period, i);
        const auto& collections = difficulty->mutatorCollections;
        const Ref<RegionRef> region = GetLastEnabledRegion(*difficulty, _rules.conditionRules);
        Tracked<ChallengeDifficultyState> row = _difficulties.Add();
        row.Set(&ChallengeDifficultyState::mutators,
            collections[RandomHelper::Range(0, collections.Count(), seed)]->mutators.Clone());
        row.Set(&ChallengeDifficultyState::regionRef, region);
        row.Set(&ChallengeDifficultyState::elementalDamageTagRef, RegionsRules::GetRandomElementalTagRef(seed, region));
        row.Set(&ChallengeDifficultyState::challengeId, id);
        row.Set(&ChallengeDifficultyState::difficultyRef, difficulty);
    }
}

// When all are completed, the last one stays current.
void ChallengeRules::SelectFirstOpenDifficulty(ChallengeId id) {
    Tracked<ChallengeDifficultyState> current;
    for (const Ref<ChallengeDifficultyRef> difficulty : GetChallengeRef(id)->difficulties) {
        current = FindDifficulty(id, difficulty);
        if (!current->isCompleted) break;
    }
    current.Set(&ChallengeDifficultyState::isUnlocked, true);
    _challenges.Get(id).Set(&ChallengeState::currentDifficultyId, current.id());
}

} // namespace Kvd::Challenge::Rules
