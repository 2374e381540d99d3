#include "Session/OfflineGameplayStarter.h"

#include "Analytics/RegionGameplayEventsForAnalyticsProvider.h"
#include "Core/RunData/GameplayOptions.h"
#include "Diagnostics/Log.h"
#include "Errors/IRootExceptionProcessor.h"
#include "GameFlow/GameFlowModel.h"
#include "GameplayStatistics/GameplayStatisticsRules.h"
#include "Quality/QelQualitySettings.h"
#include "RecordHelpers/LoadingHint.h"
#include "Records/Modifiers.h"
#include "Records/Rooms.h"
#include "Regions/RegionsRules.h"
#include "Render/RenderQuality.h"
#include "Rules/Drops/DropCounterRules.h"
#include "Run/GameplayRegistrator.h"
#include "Run/GameplayResultCalc.h"
#include "Scene/Application.h"
#include "Screens/Dlc/DlcDialogs.h"
#include "Screens/Errors/ErrorKinds.h"
#include "Screens/LandingScreen/MainMenuLoader.h"
#include "Screens/LandingScreen/MetaProfiler.h"
#include "Screens/MissionResult/MissionResultViewModel.h"
#include "Session/GameplaySave.h"
#include "Session/GameplayStarterCommonMethods.h"
#include "Session/UIPreloader.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "SoundManager/PrefetchRecipes.h"
#include "Tasks/WhenAll.h"
#include "Tutorial/TutorialModel.h"

namespace Kvd::Meta {

using namespace ::Gameplay;
using Ibo::UI::Root::IRootViewModel;

OfflineGameplayStarter::OfflineGameplayStarter(OwnScope scope) : _scope(scope) {
    GameplayRegistrator::RegisterGameplay(_container.Scope("gameplay"));
}

void OfflineGameplayStarter::Dispose() {
    Stop();
    _tasks.Cancel();
}

void OfflineGameplayStarter::Stop() {
    if (_startCancellation) _startCancellation->Cancel();
}

void OfflineGameplayStarter::ThrowIfStarted() const {
    if (_startCancellation) throw InvalidOperationException("Already started");
}

Async<> OfflineGameplayStarter::Start(
    Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token) {
    ThrowIfStarted();
    const auto errors = _scope->Resolve<IRootExceptionProcessor>();
    std::exception_ptr failure;
    {
        _startCancellation = std::make_unique<CancellationSource>(std::initializer_list{token});
        errors->SetProcessContentUpdates(false);
        const Disposable session([&] {
            std::exchange(_startCancellation, nullptr)->Cancel();
            errors->SetProcessContentUpdates(true);
            _isGameplayStarted.value(false);
            DlcUnloadGate();
        });
        try {
            co_await RunSession(options, savedRun, spendGameplayCurrency, _startCancellation->Token());
        } catch (const OperationCanceledException&) {
        } catch (const std::exception& error) {
            failure = std::current_exception();
            if (!Ibo::IsContentUpdateRequest(failure))
                LOG_AS(AppLogger, Error, "Exception in gamePlay loading: {0}", error.what());
        }
    }
    if (failure) errors->ProcessException(failure);
}

Async<> OfflineGameplayStarter::RunSession(
    Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    const Disposable mark = _scope->Resolve<MetaNavigator>()->SetGameplayStarted();
    _isGameplayStarted.value(true);
    _scope->Resolve<IRootViewModel>()->SetCheats(nullptr);
    if (const auto& isFirst = _scope->Resolve<Ibo::UI::Root::IPersistentSettings>()->isFirstGamePlay();
        isFirst.value()) {
        _scope->Resolve<IClientGameAnalytics>()->LogFirstGameplay();
        isFirst.value(false);
    }
    _scope->Resolve<MetaProfiler>()->OnMetaExit();
    while (true) {
        const GameplayResult result = co_await RunAsync(options, savedRun, spendGameplayCurrency, token);
        token.ThrowIfCancellationRequested();
        if (!result.resultRecords[0].restartRequired) break;
        options->runId = GameplayStarterCommonMethods::GenerateRunId(); // the old one counts as paid
    }
}

std::shared_ptr<Ibo::UI::Meta::LoadingToken> OfflineGameplayStarter::ShowLoading(GameplayType type) const {
    const auto rules = _scope->Resolve<PlayRules>();
    return _scope->Resolve<LoadingWithProgressBarProvider>()->ShowLoading(
        GetLoadingHint(rules->configRef, type), rules->Get<GameplayStatisticsRules>().GetGamesPlayed());
}

Async<GameplayResult> OfflineGameplayStarter::RunAsync(
    Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token) {
    const auto preloader = _scope->Resolve<IUIPreloader>();
    auto loading = ShowLoading(options->gameplayType);
    const Disposable uncover([&] { loading->Close(); });
    co_await loading->introDone();
    token.ThrowIfCancellationRequested();
    preloader->Unload();
    co_await DlcLoadGateAsync(options->regionRef);
    co_await spendGameplayCurrency;
    token.ThrowIfCancellationRequested();

    GameplayResult result;
    {
        const auto gameplay = OpenGameplayScope(options, std::move(savedRun));
        const Disposable closeScope([&] { gameplay->Dispose(); });
        CompositeDisposable listeners;
        Listen(*gameplay, listeners);
        const Disposable scaling = SetResolutionScalingFixedDPIFactor();
        result = co_await Play(gameplay, token);
        loading = ShowLoading(options->gameplayType); // the one that Play has left
        gameplay->Resolve<RegionGameplay>()->CloseGameplay();
    }
    co_await Application::Get().NextFrame(token);
    // The sounds of the rooms are not needed until the next run.
    const auto sounds = _scope->Resolve<SoundManager::ISoundManager>();
    sounds->UnloadUnusedAssets();
    SoundManager::PrefetchRecipes(*sounds, {SoundKind::Interface});
    co_await EndGamePlayFlow(options, &result, token);
    co_await preloader->PrewarmAsync(token);
    co_await Application::Get().NextFrame(token);
    co_return result;
}

Async<GameplayResult> OfflineGameplayStarter::Play(std::shared_ptr<Jub::DI::IScope> gameplay, CancellationToken token) {
    const auto root = _scope->Resolve<IRootViewModel>();
    const auto region = gameplay->Resolve<RegionGameplay>();
    const auto options = gameplay->Resolve<GameplayOptions>();
    root->CloseAllDialogsExept({&Ibo::UI::Meta::LoadingToken::windowType()});
    root->SetBackground(nullptr);
    if (const auto prepare = _scope->TryResolve<PrepareMetaForGameplayDelegate>()) co_await (*prepare)();
    co_await Application::Get().NextFrame(token);

    co_await region->LoadGameplay(token);
    token.ThrowIfCancellationRequested();
    RegionGameplayOutcome outcome = co_await region->StartGameplay(token);
    token.ThrowIfCancellationRequested();

    // Before the result, which ends the tutorial for good: a kill between the two must not cost the tutorial's reward.
    ShowEndGameDefaultFlow(*options, outcome.result);

    // The server gets a record of its own. Its answer may take long, but the screen shows what is given already.
    GameplayResult sent = GameplayResultCalc::GetGameplayResult(
        *gameplay->Resolve<RunDataManager>(), *gameplay->Resolve<Ref<GameConfigRef>>(), outcome.reason);
    std::vector<Async<>> ending{ApplyGameplayResults(std::move(sent.resultRecords[0]))};
    if (ending[0].IsFaulted()) ending[0].Result();
    ending.push_back(ShowEnd(options, &outcome, token));
    co_await WhenAll(std::move(ending));
    co_return std::move(outcome.result);
}

Async<> OfflineGameplayStarter::ShowEnd(
    Options options, const RegionGameplayOutcome* outcome, CancellationToken token) {
    if (outcome->reason != RoomEndReasonTypes::UserExit && !outcome->finishedAfterTutorial) {
        const GameResultForPlayerPayload& result = outcome->result.resultRecords[0];
        _scope->Resolve<IRootViewModel>()->CloseAllDialogs();
        if (outcome->reason == RoomEndReasonTypes::TimeIsUp)
            (*_scope->Resolve<ShowLocalizedTextHint>())(LocalizedStringId("LID_MATCH_TIME_IS_UP"));
        const bool isBestRun = result.lastPassedRoomIndex > options->regionProgress;
        const Disposable pause = _scope->Resolve<MetaNavigator>()->SetGameplayPaused(); // what is bought there arrives
        co_await (*_scope->Resolve<ShowMissionResultScreen>())(&result, isBestRun, options->startingXP, token);
        token.ThrowIfCancellationRequested();
    }
    // The loading screen comes over the result, or the room would be seen between them.
    co_await ShowLoading(options->gameplayType)->introDone();
}

Async<> OfflineGameplayStarter::EndGamePlayFlow(
    Options options, const GameplayResult* result, CancellationToken token) {
    PlayRules& rules = *_scope->Resolve<PlayRules>();
    const GameResultForPlayerPayload& record = result->resultRecords[options->selfIndex];
    if (const auto gate = rules.configRef.dlcConfig->meta; gate && rules.conditionRules.IsMet(gate->conditionRef))
        co_await (*_scope->Resolve<Features::DLC::DlcShowDownloadingGateDialog>())(gate, token);
    co_await _scope->Resolve<UI::Meta::MainMenuLoader>()->LoadAfterGamePlay(record.status, token);
    if (const auto show = _scope->TryResolve<ShowEventWindowAfterRun>()) (*show)(record);
}

void OfflineGameplayStarter::ShowEndGameDefaultFlow(
    const GameplayOptions& options, const GameplayResult& result) const {
    const auto tutorial = _scope->Resolve<TutorialModel>();
    const Ref<GameplayTutorialStepRef> step = options.tutorialGameplayRef;
    if (step && result.resultRecords[options.selfIndex].status != GameResultStatus::Abandoned &&
        !tutorial->rules.HasFinishedTutorialStep(step))
        tutorial->FinishGameplayStep(step);
    tutorial->UpdateCompletedTutorialScenarios(result.completedScenarios.Clone());
}

Disposable OfflineGameplayStarter::SetResolutionScalingFixedDPIFactor() const {
    const auto quality = _scope->Resolve<Common::QualitySettings::QelQualitySettings>();
    if (!quality->currentPreset()) return {};
    QualityLevels::resolutionScalingFixedDPIFactor = quality->currentPreset()->resolutionScalingFixedDPIFactor;
    return Disposable([quality] {
        QualityLevels::resolutionScalingFixedDPIFactor = quality->currentPreset()->_metaResolutionScalingFixedDPIFactor;
    });
}

Async<> OfflineGameplayStarter::DlcLoadGateAsync(Ref<RegionRef> region) {
    const auto gates = _scope->Resolve<IDlcGateAssetManager>();
    co_await gates->StopAllAsync();
    DlcUnloadGate();
    if (!region->dlcGate) {
        LOG_AS(AppLogger, Warn, "Not loaded dlc gate for region {0}", region->id);
        co_return;
    }
    _dlcDisposableGate = std::make_shared<Features::DLC::DlcDisposableGate>(gates, region->dlcGate);
    co_await _dlcDisposableGate->Load({});
}

void OfflineGameplayStarter::DlcUnloadGate() {
    try {
        if (const auto gate = std::exchange(_dlcDisposableGate, nullptr)) gate->Dispose();
    } catch (const std::exception& error) {
        LOG_AS(AppLogger, Error, "The region's content can't be unloaded: {0}", error.what());
    }
}

std::shared_ptr<Jub::DI::IScope> OfflineGameplayStarter::OpenGameplayScope(const Options& options, SavedRun savedRun) {
    // A resumed run draws other drops than in its first rooms.
    const auto drop = GameplayRegistrator::CreateRunDrop(options->gameplaySeed + (savedRun ? savedRun->roomIndex : 0));
    drop->SetCounters(_scope->Resolve<PlayRules>()->Get<DropCounterRules>().GetActiveCountersForRun(
        *options->regionRef, options->roomIndex.value_or(0), options->gameplayType));

    const auto meta = std::static_pointer_cast<Jub::DI::IConfigurableScope>(_scope->shared_from_this());
    const auto scope = _container.OpenScope("gameplay", meta, Jub::DI::Inherit::Everything);
    scope->SetContext<Ref<GameConfigRef>>(_scope->Resolve<IReference>()->GetAll<GameConfigRef>()[0]);
    scope->SetContext<GameplayOptions>(options);
    scope->SetContext<GameplayDrop>(drop);
    if (savedRun) scope->SetContext<GameplayState>(std::move(savedRun));
    return scope;
}

void OfflineGameplayStarter::Listen(Jub::DI::IScope& gameplay, CompositeDisposable& listeners) const {
    RegionGameplay* const region = gameplay.Resolve<RegionGameplay>().get();
    const auto run = gameplay.Resolve<RunDataManager>();
    const auto options = gameplay.Resolve<GameplayOptions>();
    const auto& regions = _scope->Resolve<PlayRules>()->Get<RegionsRules>();
    RegionGameplayEvents analytics =
        gameplay.Resolve<Ibo::Gameplay::RegionGameplayEventsForAnalyticsProvider>()->GetEvents(
            regions.GetTotalRunCount(), regions.GetRunCount(options->regionRef), options->equipmentData);
    // A test match is not saved: it would be resumed as a run of its region.
    const auto save = [region, run, store = _scope->Resolve<GameplaySave>()](const auto&...) {
        if (run->part != GameplayState::Part::Test) store->Save(region->GetGameplayState());
    };

    RegionGameplayEvents events;
    events.onLevelLoadingStarted = save;
    events.onGameFinished = save;
    events.onReviveUsed = save;
    events.onAfterTutorialRoomChanged = [run, options, onGameStarted = analytics.onGameStarted] {
        options->runId = GameplayStarterCommonMethods::GenerateRunId();
        run->ChangeId(options->runId);
        onGameStarted();
    };
    events.onLevelEntered = [this, run] { UpdateDropCounters(*run); };

    listeners.Add(region->RegisterEventListener(std::move(analytics)));
    listeners.Add(region->RegisterEventListener(std::move(events)));
    listeners.Add(Application::Get().focused.Subscribe([this, region](bool hasFocus) {
        region->OnFocus(hasFocus);
        if (!hasFocus) PatchGameplaySaveWithRealtimeData(*region);
    }));
}

void OfflineGameplayStarter::UpdateDropCounters(RunDataManager& run) const {
    if (run.part == GameplayState::Part::Tutorial) return;
    run.gameplayDrop->EnsureCounters(_scope->Resolve<PlayRules>()->Get<DropCounterRules>().GetActiveCountersForRun(
        *run.regionRef, run.roomIndex + 1, run.gameplayType));
}

void OfflineGameplayStarter::PatchGameplaySaveWithRealtimeData(const RegionGameplay& region) const {
    if (region.CurrentRoomType() != RoomType::Battle) return;
    const auto store = _scope->Resolve<GameplaySave>();
    GameplayState state = region.GetGameplayState();
    if (const auto saved = store->Load(); !saved || saved->id != state.id) return;
    // A fallen hero begins the room as he came, also when he had been hurt at an earlier loss of the focus.
    if (const auto data = region.GetRealtimeGameplayDataForGameState()) {
        state.health = data->health;
        // What comes once in a room, such as a choice of abilities, comes again when the room is played anew.
        for (const auto& [modifier, count] : data->modifiersUsage)
            if (modifier->triggerEffectType != TriggerEffectType::OncePerRoom)
                state.modifiersUsage.Set(modifier, count);
    }
    store->Save(state);
}

Async<> OfflineGameplayStarter::ApplyGameplayResults(GameResultForPlayerPayload result) const {
    const String runId = result.runId;
    co_await _scope->Resolve<GameFlowModel>()->ApplyGameplayResults(runId, std::move(result));
    _scope->Resolve<GameplaySave>()->Clear();
}

} // namespace Kvd::Meta
