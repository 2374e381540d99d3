#include "Challenge/ChallengeModel.h"
#include "HordeEvent/HordeEventModel.h"
#include "Records/Challenges.h"
#include "Records/Trials.h"
#include "Rules/MetaScopeEntry.h"
#include "Session/OfflineGameplayStarter.h"
#include "Session/RunStarter.h"
#include "Trials/TrialsModel.h"

// The starters of the live events. All of them play the part Challenge, which goes through a region's rooms in order.
namespace Kvd::Meta {
namespace {

constexpr auto EventPart = ::Gameplay::GameplayState::Part::Challenge;

// Takes the revives and the offers of abilities from an event's record.
void ApplyEventRecord(::Gameplay::GameplayOptions& options, const auto& record) {
    options.reviveData = {
        record->commonRevive || record->superRevive || record->adsRevive || record->subscriptionRevive,
        record->commonRevive, record->superRevive, record->adsRevive, record->subscriptionRevive};
    options.allAbilitiesRef = record->allAbilitiesForAds;
    options.rerollAbilitiesLimit = record->rerollAbilitiesLimit;
}

Async<> NothingToPay() { co_return; }

struct ChallengeGameplayStarter final : RunStarter, IChallengeGameplayStarter {
    explicit ChallengeGameplayStarter(OwnScope scope) : RunStarter(scope) {}

    Async<> Start(ChallengeId challengeId, int64_t randomSeed, SavedRun gameplayState) override {
        const auto model = _scope->Resolve<ChallengeModel>();
        const ChallengeRules& rules = model->rules;
        const ChallengeDifficultyId difficulty = rules.GetCurrentDifficulty(challengeId);
        Options options = CreateOptions(rules.GetRegion(difficulty), randomSeed,
            {EventPart, GameplayType::Challenge, rules.GetElementalDamageTag(difficulty),
                rules.GetDifficultyMutators(difficulty).Clone()});
        ApplyEventRecord(options, rules.GetChallengeRef(challengeId));
        options.challengeId = challengeId;
        options.challengeDifficulty = difficulty;
        if (gameplayState) return Launch(std::move(options), std::move(gameplayState), {}, NothingToPay);
        return Launch(std::move(options), nullptr, rules.GetGameplayPrice(challengeId).GetItems(),
            [&] { return model->StartGameplayWithResponse(challengeId); });
    }
};

struct TrialsGameplayStarter final : RunStarter, ITrialsGameplayStarter {
    explicit TrialsGameplayStarter(OwnScope scope) : RunStarter(scope) {}

    Async<> Start(TrialsSectorId sectorId, int64_t randomSeed, SavedRun gameplayState) override {
        const auto model = _scope->Resolve<TrialsModel>();
        const TrialsRules& rules = model->rules;
        Options options = CreateOptions(rules.GetRegion(sectorId), randomSeed,
            {EventPart, GameplayType::Trials, rules.GetElementalDamageTag(sectorId),
                rules.GetMutators(sectorId).Clone()});
        ApplyEventRecord(options, rules.GetSectorRef(sectorId));
        options.sectorId = sectorId;
        options.environment = rules.GetSectorRef(sectorId)->environmentMode;
        options.isTrialsWeeklyChapter = rules.IsWeeklyChapter(rules.GetChapterBySector(sectorId));
        if (gameplayState) return Launch(std::move(options), std::move(gameplayState), {}, NothingToPay);
        return Launch(std::move(options), nullptr, {}, [&] { return model->StartSectorGameplay.Confirmed(sectorId); });
    }
};

struct HordeEventGameplayStarter final : RunStarter, IHordeEventGameplayStarter {
    explicit HordeEventGameplayStarter(OwnScope scope) : RunStarter(scope) {}

    bool isStarted() const override { return _scope->Resolve<OfflineGameplayStarter>()->gameStarted().value(); }

    Async<> Start(HordeEventDifficultyId difficultyId, int64_t randomSeed) override {
        const auto model = _scope->Resolve<HordeEventModel>();
        const HordeEventRules& rules = model->rules;
        const Ref<HordeEventRef> event = rules.GetEventRef(difficultyId.eventId);
        const HordeEventMatchId matchId(static_cast<int32_t>(NewRunSeed()));
        Options options = CreateOptions(rules.GetRegionRef(difficultyId), randomSeed,
            {EventPart, GameplayType::HordeEvent, rules.GetElementalDamageTagRef(difficultyId),
                rules.GetMutators(difficultyId).Clone()});
        ApplyEventRecord(options, event);
        options.hordeEventDifficultyId = difficultyId;
        options.hordeEventMatchId = matchId;
        options.hordeEventWinStreak = rules.GetCurrentWinStreak(difficultyId.eventId);
        options.rewardForWin = rules.GetRewardsForMissionSuccess(difficultyId).Clone();
        options.rewardForLose = rules.GetRewardsForMissionFail(difficultyId).Clone();
        options.roomItemsDrops = event->roomItemsDrops.Clone();
        return Launch(std::move(options), nullptr, rules.GetGameplayStartPrice(difficultyId).GetItems(),
            [&] { return model->StartGameplayWithResponse(matchId, difficultyId); });
    }
};

const MetaScopeEntry eventStartersRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<IChallengeGameplayStarter, ChallengeGameplayStarter>();
    scope.Bind<ITrialsGameplayStarter, TrialsGameplayStarter>();
    scope.Bind<IHordeEventGameplayStarter, HordeEventGameplayStarter>();
});

} // namespace
} // namespace Kvd::Meta
