#include "Session/GameplaySessionRestorer.h"

#include "Analytics/MetaAnalytics.h"
#include "Challenge/ChallengeRules.h"
#include "Diagnostics/Log.h"
#include "GameFlow/GameFlowModel.h"
#include "Localization/Localization.h"
#include "PlayerAnalytics/PlayerAnalyticsRules.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/GameConfig.h"
#include "Regions/RegionsRules.h"
#include "Run/GameplayResultCalc.h"
#include "Scene/Application.h"
#include "Screens/Dlc/DlcDialogs.h"
#include "Screens/LandingScreen/MainMenuLoader.h"
#include "Screens/MissionResult/MissionResultViewModel.h"
#include "Server/NewTransport/BKSExchange.h"
#include "Session/CommonGameplayStarter.h"
#include "Session/GameplaySave.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Text/Format.h"
#include "Trials/TrialsRules.h"

namespace Kvd::Meta {

using ::Gameplay::RoomEndReasonTypes;

// Shows the region of an interrupted run behind the question whether to go on.
struct InterruptedRunBackground final : CompositeDisposable {
    explicit InterruptedRunBackground(Ref<RegionRef> region) : regionRef(region) {}

    const Ref<RegionRef> regionRef;
};
DESCRIBED(InterruptedRunBackground)
DESCRIBE(InterruptedRunBackground, BASE(IDisposable) PROPERTIES(regionRef) IMMUTABLE(regionRef))

Async<> GameplaySessionRestorer::Restore(SavedRun state, CancellationToken token) const {
    const auto save = _scope->Resolve<GameplaySave>();
    PlayRules& rules = *_scope->Resolve<PlayRules>();
    // The program may have ended before the start was paid, or between the result's payment and the save's deletion.
    if (save->IsUnpaid(rules.Get<RegionsRules>().GetTotalRunCount()) ||
        state->id == rules.Get<PlayerAnalyticsRules>().GetLastRunId()) {
        save->Clear();
        co_return co_await _scope->Resolve<UI::Meta::MainMenuLoader>()->Load(token);
    }
    auto reason = state->isGameplayFinished ? state->lastRoomEndReason : RoomEndReasonTypes::Lose;
    if (IsRestorable(*state)) {
        const bool isWanted = co_await AskToContinue(state, token);
        token.ThrowIfCancellationRequested();
        if (isWanted && IsRestorable(*state)) co_return co_await Resume(state);
        if (!isWanted) reason = RoomEndReasonTypes::UserExit;
    }
    co_await Finish(state, reason, token);
}

// A challenge or a weekly sector may have expired since the run was saved, and a region may have become too hard.
bool GameplaySessionRestorer::IsRestorable(const GameplayState& state) const {
    const int32_t limit = Config()->gameplayCommonRef->gameplayRestoreLimit;
    PlayRules& rules = *_scope->Resolve<PlayRules>();
    if (state.isGameplayFinished || (limit >= 0 && state.gameplayRestoreCount >= limit) ||
        rules.Get<RegionsRules>().IsBlocked(state.regionRef))
        return false;
    if (state.gameplayType == GameplayType::Challenge) {
        const auto& challenges = rules.Get<ChallengeRules>();
        return state.challengeId && challenges.GetActiveChallenges().Contains(*state.challengeId) &&
               challenges.GetRegionForCurrentDifficulty(*state.challengeId) == state.regionRef;
    }
    if (state.gameplayType == GameplayType::Trials) {
        const auto& trials = rules.Get<TrialsRules>();
        return state.sectorId && std::ranges::any_of(trials.GetActiveChapters(), [&](TrialsChapterId chapter) {
            return trials.GetSectors(chapter).Contains(*state.sectorId);
        });
    }
    return state.gameplayType == GameplayType::Campaign;
}

Async<bool> GameplaySessionRestorer::AskToContinue(SavedRun state, CancellationToken token) const {
    using namespace Features::DLC;
    const Ref<RegionRef> region = state->regionRef;
    const auto gates = _scope->Resolve<IDlcGateAssetManager>();
    if (region->dlcGate && !gates->IsDownloaded(region->dlcGate)) {
        auto download = DlcConfirmationResult::Unknown;
        while (download == DlcConfirmationResult::Unknown) { // only a button gives the run up, as below
            co_await Application::Get().NextFrame(token);
            download = co_await (*_scope->Resolve<DlcShowConfirmationDialog>())(region->dlcGate, token);
        }
        if (download == DlcConfirmationResult::No) co_return false;
        const Async<> downloading = gates->DownloadAsync(region->dlcGate, token);
        co_await (*_scope->Resolve<DlcShowDownloadingDialog>())(region->dlcGate, token);
        co_await downloading;
    }
    _scope->Resolve<Ibo::UI::Root::IRootViewModel>()->SetBackground(std::make_shared<InterruptedRunBackground>(region));
    const Map<String, String> run{
        {"region", _scope->Resolve<ILocalization>()->GetStringSafe(region->nameLid)},
        {"room", Format("{0}", state->roomIndex + 1)},
        {"rooms", Format("{0}", region->rooms.Count())},
    };
    // Only a button gives the run up: if the window can be closed without an answer, it opens again.
    CancellationSource asking{token};
    const Disposable closeWindow([&asking] { asking.Cancel(); });
    Ref<GenericWindowResultRef> answer;
    while (!answer) {
        co_await Application::Get().NextFrame(token); // the end of the game closes the window, and ends this too
        answer = co_await (*_scope->Resolve<AskInGenericWindow>())(
            Config()->resumeUnfinishedGameWindowRef, Ibo::UI::DialogsStack::loadingScreen, run, asking.Token());
    }
    co_return answer == Config()->resumeUnfinishedGameWindowResultRef;
}

Async<> GameplaySessionRestorer::Resume(const SavedRun& state) const {
    state->gameplayRestoreCount++;
    _scope->Resolve<GameplaySave>()->Save(*state);
    const int64_t seed = state->gameplaySeed;
    if (state->gameplayType == GameplayType::Challenge)
        return _scope->Resolve<IChallengeGameplayStarter>()->Start(*state->challengeId, seed, state);
    if (state->gameplayType == GameplayType::Trials)
        return _scope->Resolve<ITrialsGameplayStarter>()->Start(*state->sectorId, seed, state);
    return _scope->Resolve<CommonGameplayStarter>()->Start(state->part, state->regionRef, seed, state);
}

// What the rules refuse at this start, here or on the server, they would refuse at each one, and lock the player out.
Async<> GameplaySessionRestorer::Pay(GameResultForPlayerPayload result) const {
    const auto gameFlow = _scope->Resolve<GameFlowModel>();
    const auto save = _scope->Resolve<GameplaySave>();
    try {
        gameFlow->rules.CheckResult(result);
    } catch (const Exception&) {
        save->Clear();
        throw;
    }
    try {
        const String runId = result.runId;
        co_await gameFlow->ApplyGameplayResults(runId, std::move(result));
    } catch (const NewTransport::BKSResponseException& refusal) {
        if (refusal.statusCode == NewTransport::Refused) save->Clear();
        throw;
    }
    save->Clear();
}

Async<> GameplaySessionRestorer::Finish(SavedRun state, RoomEndReasonTypes reason, CancellationToken token) const {
    try {
        Fyr::Meta::MetaAnalytics::GameFinished(
            *state, *_scope->Resolve<PlayRules>(), *_scope->Resolve<IClientGameAnalytics>());
    } catch (const std::exception&) {
        LOG_AS(AppLogger, Error, "The end of a saved run can't be reported: {0}", ErrorText(std::current_exception()));
    }
    const auto getResult = [&] { return ::Gameplay::GameplayResultCalc::GetGameplayResult(*state, Config(), reason); };
    const auto result = getResult();
    const GameResultForPlayerPayload& shown = result.resultRecords[0];
    PlayRules& rules = *_scope->Resolve<PlayRules>();
    const int64_t startingXP = rules.Get<PlayerLevelRules>().GetExp();
    const bool isBestRun = shown.lastPassedRoomIndex > rules.Get<RegionsRules>().GetRoomsProgress(state->regionRef);
    co_await Pay(std::move(getResult().resultRecords[0]));
    // A player who gives up the run loses what he has found. Otherwise it is paid, and he must be told.
    if (shown.status != GameResultStatus::Abandoned)
        co_await (*_scope->Resolve<ShowMissionResultScreen>())(&shown, isBestRun, startingXP, token);
    co_await _scope->Resolve<UI::Meta::MainMenuLoader>()->LoadAfterGamePlay(shown.status, token);
}

} // namespace Kvd::Meta
