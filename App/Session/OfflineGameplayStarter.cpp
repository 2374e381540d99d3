#include "Session/OfflineGameplayStarter.h"

#include "Core/RunData/GameplayOptions.h"
#include "Diagnostics/Log.h"
#include "Errors/IRootExceptionProcessor.h"
#include "GameFlow/GameFlowModel.h"
#include "Records/Rooms.h"
#include "Rules/Drops/DropCounterRules.h"
#include "Run/GameplayRegistrator.h"
#include "Scene/Application.h"
#include "Screens/LandingScreen/MainMenuLoader.h"
#include "Screens/MissionResult/MissionResultViewModel.h"
#include "Session/GameplaySave.h"
#include "Session/GameplayStarterCommonMethods.h"
#include "Shell/Blockers/LoadingWithProgressBar.h"
#include "Shell/Common/MetaNavigator.h"

namespace Kvd::Meta {

using namespace ::Gameplay;
using Ibo::UI::Root::IRootViewModel;

OfflineGameplayStarter::OfflineGameplayStarter(OwnScope scope) : _scope(scope) {
    GameplayRegistrator::RegisterGameplay(_container.Scope("gameplay"));
}

void OfflineGameplayStarter::Dispose() { _tasks.Cancel(); }

void OfflineGameplayStarter::ThrowIfStarted() const {
    if (_isStarted) throw InvalidOperationException("Already started");
}

Async<> OfflineGameplayStarter::Start(
    Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token) {
    ThrowIfStarted();
    const auto errors = _scope->Resolve<IRootExceptionProcessor>();
    std::exception_ptr failure;
    {
        _isStarted = true;
        errors->SetProcessContentUpdates(false);
        const Disposable session([&] {
            _isStarted = false;
            errors->SetProcessContentUpdates(true);
        });
        const Disposable mark = _scope->Resolve<MetaNavigator>()->SetGameplayStarted();
        try {
            co_await Run(std::move(options), std::move(savedRun), std::move(spendGameplayCurrency), token);
        } catch (const OperationCanceledException&) {
        } catch (const std::exception& error) {
            LOG_AS(AppLogger, Error, "Exception in gamePlay loading: {0}", error.what());
            failure = std::current_exception();
        }
    }
    if (failure) errors->ProcessException(failure);
}

Async<> OfflineGameplayStarter::Run(
    Options options, SavedRun savedRun, Async<> spendGameplayCurrency, CancellationToken token) {
    const auto root = _scope->Resolve<IRootViewModel>();
    const auto loadings = _scope->Resolve<LoadingWithProgressBarProvider>();
    const auto& config = _scope->Resolve<PlayRules>()->configRef;
    const LocalizedStringId hint = options->gameplayType == GameplayType::HordeEvent
                                       ? config.lidLoadingHintNoSessionRestore
                                       : config.lidLoadingHintSessionRestore;

    auto loading = loadings->ShowLoading(hint);
    const Disposable uncover([&] { loading->Close(); });
    co_await loading->introDone();
    co_await spendGameplayCurrency;
    token.ThrowIfCancellationRequested();
    {
        const auto gameplay = OpenGameplayScope(options, std::move(savedRun));
        const Disposable closeScope([&] { gameplay->Dispose(); });
        const auto region = gameplay->Resolve<RegionGameplay>();
        const Disposable watching = Watch(*gameplay);
        const Disposable focus = Application::Get().focused.Subscribe([&](bool hasFocus) {
            region->OnFocus(hasFocus);
            if (!hasFocus) PatchGameplaySaveWithRealtimeData(*region);
        });
        root->CloseAllDialogsExept({&loading->windowType()});
        root->SetBackground(nullptr);
        co_await Application::Get().NextFrame(token);

        co_await region->LoadGameplay(token);
        RegionGameplayOutcome outcome = co_await region->StartGameplay(token);
        GameResultForPlayerPayload& result = outcome.result.resultRecords[0];
        const Features::Gameplay::MissionResult::Presentation::MissionOutcome mission{options->regionRef, result.status,
            result.lastPassedRoomIndex, result.lastPassedRoomIndex > options->regionProgress, options->startingXP};

        // The screen shows what was given, so it waits for the server.
        co_await ApplyGameplayResults(std::move(result));
        if (outcome.reason != RoomEndReasonTypes::UserExit && !outcome.finishedAfterTutorial) {
            root->CloseAllDialogs();
            co_await (*_scope->Resolve<ShowMissionResultScreen>())(mission, token);
        }
        loading = loadings->ShowLoading(hint);
        co_await loading->introDone();
        region->CloseGameplay();
    }
    co_await Application::Get().NextFrame(token);
    co_await _scope->Resolve<UI::Meta::MainMenuLoader>()->Load(token);
}

std::shared_ptr<Jub::DI::IScope> OfflineGameplayStarter::OpenGameplayScope(const Options& options, SavedRun savedRun) {
    const auto drop = GameplayRegistrator::CreateRunDrop(options->gameplaySeed);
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

Disposable OfflineGameplayStarter::Watch(Jub::DI::IScope& gameplay) const {
    RegionGameplay* const region = gameplay.Resolve<RegionGameplay>().get();
    const auto run = gameplay.Resolve<RunDataManager>();
    const auto save = [region, store = _scope->Resolve<GameplaySave>()](
                          const auto&...) { store->Save(region->GetGameplayState()); };

    RegionGameplayEvents events;
    events.onLevelLoadingStarted = save;
    events.onGameFinished = save;
    events.onReviveUsed = save;
    events.onAfterTutorialRoomChanged = [run, options = gameplay.Resolve<GameplayOptions>()] {
        options->runId = GameplayStarterCommonMethods::GenerateRunId();
        run->ChangeId(options->runId);
    };
    events.onLevelEntered = [run, drop = gameplay.Resolve<GameplayDrop>(), rules = _scope->Resolve<PlayRules>()] {
        if (run->part == GameplayState::Part::Tutorial) return;
        drop->EnsureCounters(rules->Get<DropCounterRules>().GetActiveCountersForRun(
            *run->regionRef, run->roomIndex + 1, run->gameplayType));
    };
    return region->RegisterEventListener(std::move(events));
}

void OfflineGameplayStarter::PatchGameplaySaveWithRealtimeData(const RegionGameplay& region) const {
    if (region.CurrentRoomType() != RoomType::Battle) return;
    const auto store = _scope->Resolve<GameplaySave>();
    const std::optional<RealtimeGameplayData> data = region.GetRealtimeGameplayDataForGameState();
    const auto saved = data ? store->Load() : nullptr;
    if (!saved) return;
    saved->health = data->health;
    saved->modifiersUsage = data->modifiersUsage.Clone();
    store->Save(*saved);
}

Async<> OfflineGameplayStarter::ApplyGameplayResults(GameResultForPlayerPayload result) const {
    const String runId = result.runId;
    co_await _scope->Resolve<GameFlowModel>()->ApplyGameplayResults(runId, std::move(result));
    _scope->Resolve<GameplaySave>()->Clear();
}

} // namespace Kvd::Meta
