#include "Run/EcsGameplay.h"

#include "Combat/WeaponDrops/WeaponDropTooltipAssetProvider.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Sfx.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/RoomEvents.h"
#include "Core/MatchState.h"
#include "Core/PlayTime.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Core/Vfx/VFXHandlerAggregator.h"
#include "Core/Views/ShieldAssetsProvider.h"
#include "Core/Views/ViewServiceLocator.h"
#include "Hero/Player.h"
#include "Hud/GameplayWindowProvider.h"
#include "Input/Input.h"
#include "Pooling/IGameObjectPool.h"
#include "Quality/QelQualitySettings.h"
#include "Records/GameConfig.h"
#include "Records/Maps.h"
#include "Records/Rooms.h"
#include "Render/RenderQuality.h"
#include "Rooms/Director/Scenario.h"
#include "Rooms/Level/GameplayLevelLoader.h"
#include "Rooms/Level/LevelExit.h"
#include "Rooms/Level/MapAmbience.h"
#include "Run/PrewarmProvider.h"
#include "Scene/Application.h"
#include "SoundManager/ISoundManager.h"
#include "Streams/FirstError.h"
#include "Utils/Audio/EnvironmentAudioSource.h"

namespace Gameplay {

namespace {

EcsGameplay* currentMatch = nullptr;

auto CreateServiceLocator(Jub::DI::IScope& scope, EcsEvents events) {
    auto services = std::make_shared<ECS::Components::ServiceLocatorComponent>();
    services->scope = scope.weak_from_this();
    services->reference = scope.Resolve<IReference>();
    services->gameConfigRef = *scope.Resolve<Ref<GameConfigRef>>();
    services->gameplayCommonRef = services->gameConfigRef->gameplayCommonRef;
    services->config = GameConfig(services->gameConfigRef);
    services->config.hasGoodEffects = Kvd::Qel::Graphics::currentEffectsQuality >= EffectsQualityType::Good;
    services->random = std::make_shared<::RandomHelper>();
    services->calculatedData = scope.Resolve<ICalculatedData>();
    services->gameObjectPool = scope.Resolve<Kvd::Pooling::IAsyncGameObjectPool>();
    services->events = std::move(events);
    return services;
}

// Below the richest quality only the vignette stays.
void PostProcessLoadedSceneObjects() {
    using namespace ::Common::QualitySettings;
    if (QelQualitySettings::postFxQuality != PostProcessQuality::Rich) RenderQuality::Current().hasBloom = false;
}

} // namespace

EcsGameplay::EcsGameplay(Jub::DI::IScope& scope, EcsEvents events)
    : _services(CreateServiceLocator(scope, std::move(events))) {
    const auto options = scope.Resolve<GameplayOptions>();
    contexts.vfx.assetProvider = scope.Resolve<Kvd::Gameplay::VFXs::IVfxAssetProvider>();
    contexts.view.pool = _services->gameObjectPool;
    contexts.sfx.Set<SfxServiceLocatorComponent>(contexts.game.entityIdFactory, scope.TryResolve<ISoundManager>());
    contexts.hUD.Set<HUDComponent>(true);
    contexts.singleton.Set<UniqueComponent>(true);

    const SingletonEntity match = Match();
    match.Add<GameplayOptionsComponent>(options);
    match.Add<RunDataComponent>(scope.Resolve<RunDataManager>());
    match.Add<AnalyticGameplayStatsComponent>(scope.Resolve<AnalyticGameplayStats>());
    match.Add<::ServiceLocatorComponent>(_services);
    match.Add<MiscParamsComponent>(MiscParamsComponent{.botSizeScale = 1,
        .abilitiesToReturn = 3,
        .abilitySelectionMode = AbilitySelectionMode::Single,
        .recoilMultiplier = 1});
    match.Add<EnvironmentModeComponent>(GetEnvironmentMode(*options));
    match.Add<DropTriggerWeightChangersComponent>();
    if (const auto cheats = scope.TryResolve<CheatConfig>()) match.Add<CheatsComponent>(cheats);
    _services->windowProvider = std::make_shared<GameplayWindowProvider>(contexts, scope);
    currentMatch = this;
}

EcsGameplay::~EcsGameplay() {
    Guard([this] { UnloadGameplay(); });
}

EcsGameplay* EcsGameplay::Current() { return currentMatch; }

Async<> EcsGameplay::LoadGameplay(CancellationToken token) {
    const CancellationSource loading{token, _services->cts.Token()};
    try {
        co_await Load(loading.Token());
    } catch (...) {
        Guard([this] { UnloadGameplay(); });
        throw;
    }
}

Async<> EcsGameplay::Load(CancellationToken token) {
    token.ThrowIfCancellationRequested();
    LoadScene();
    const Time time = GetTime();
    Match().Add<FrameCounterComponent>();
    Match().Set<ZeroFrameComponent>(true);
    contexts.game.Replace<TimeComponent>(time.frame, time.scaled, time.delta, time.unscaled);

    co_await GameplayLevelLoader::Load(&contexts, token);
    co_await PrewarmProvider::Prewarm(&contexts, token);
    token.ThrowIfCancellationRequested();
    if (const auto shields = _services->TryResolve<ShieldAssetsProvider>()) shields->PrepareAssets();
    const auto tooltipAssets = _services->Resolve<WeaponDropTooltipAssetProvider>();
    _services->disposables.Add(Disposable([tooltipAssets] { tooltipAssets->Cleanup(); }));
    co_await tooltipAssets->PrepareAssetsAsync(token);
    token.ThrowIfCancellationRequested();

    _systems.emplace(contexts);
    _systems->Initialize();
    contexts.view.serviceLocator =
        std::make_shared<Kvd::Features::Gameplay::View::Services::ViewServiceLocator>(contexts);
    const Ref<MapRef> map = GetCurrentMapRef(contexts.singleton);
    for (const String& sound : GetAmbientSounds(map->ambientSfxSetRef, Match().Get<EnvironmentModeComponent>().mode))
        CreatePlaySfx(contexts.sfx, sound);
    if (HaveGameplayOnCurrentMap(contexts.singleton))
        StartRoomScenario();
    else
        Match().Set<PreWanderingStateComponent>(map->mapOptions == MapOptions::Test);
}

void EcsGameplay::LoadScene() {
    const Ref<MapRef> map = GetCurrentMapRef(contexts.singleton);
    const EnvironmentMode mode = Match().Get<EnvironmentModeComponent>().mode;
    _scene = &Application::Get().LoadScene(
        map->sceneName.IsNullOrEmpty() ? GetSceneName(*map, mode) : map->sceneName, SceneMode::Additive);
    PostProcessLoadedSceneObjects();
}

void EcsGameplay::StartRoomScenario() {
    RunDataManager& run = contexts.singleton.runData();
    const auto& scenarios = contexts.singleton.options().scenarioRefs;
    if (run.roomIndex >= scenarios.Count() || !scenarios[run.roomIndex])
        throw InvalidDataException("The run has no scenario for the room " + run.room()->id.id + ".");
    run.scenarioRef = scenarios[run.roomIndex];
    StartScenario(contexts, run.scenarioRef);

    const auto onExit = [this] {
        if (_services->events.onLevelCleared) _services->events.onLevelCleared();
        RequestMatchEnd(contexts.singleton, RoomEndReasonTypes::Passed);
    };
    const Handle<LevelExit> exit = Match().Get<LevelDataComponent>().levelExit;
    exit->OnExit.Subscribe(onExit).AddTo(_running);
    // The door opens as the region's farewell begins, which a hero who waits there would cut short. He may also get
    // there as a choice of abilities opens, which would be lost with the room.
    exit->isHeld = [contexts = &contexts] {
        return !IsBeingPlayed(*contexts) ||
               !contexts->game.GetGroup<AllOf<HudInvisibilityRequestedComponent>>().IsEmpty();
    };
    _running.Add(Disposable([exit] {
        if (exit) exit->isHeld = nullptr;
    }));
}

void EcsGameplay::StartGameplay() {
    Match().Add<MatchStarted>(true, true);
    Match().Get<AnalyticGameplayStatsComponent>().stats->ResetRoomStats(contexts.singleton.runData().heroRef);
    CreateEvent<StageIntroEventComponent>(contexts.events);
    RequestAbilityDialogs();
    for (auto* source : Application::Get().FindComponents<Kvd::Ibo::Game::Audio::EnvironmentAudioSource>())
        source->Play();
    for (const auto* hidden :
        Application::Get().FindComponents<Kvd::Gameplay::VFXs::ActivateGameObjectsAtGameplayStart>())
        hidden->Activate();

    // A preset that is chosen in a pause has shaders of its own. They are compiled before the fight goes on.
    QualityLevels::Level().Subscribe([this] {
        PrewarmProvider::CompileShaders(_services->cts.Token()).Detach();
    }).AddTo(_running);

    // The stick and the look pad need two fingers.
    const bool hadMultiTouch = std::exchange(Input::Get().multiTouchEnabled, true);
    _running.Add(Disposable([hadMultiTouch] { Input::Get().multiTouchEnabled = hadMultiTouch; }));
    SubscribeToFrames();
    OnFocus(Application::Get().focused.value()); // it may have been lost while the room was loading
}

void EcsGameplay::RequestAbilityDialogs() {
    using Kvd::Features::Gameplay::Abilities::SelectAbilityDialogCaption;
    RunDataManager& run = contexts.singleton.runData();
    const bool isFirstRoom = run.roomIndex == run.startRoomIndex;
    const int32_t count = run.room()->abilitiesToGive + std::exchange(run.unchosenAbilities, 0) +
                          (isFirstRoom ? contexts.singleton.options().giveAbilitiesAtStartNumber : 0);
    for (int32_t i = 0; i < count; i++) CreateShowSelectAbilityDialogEventEntity(contexts.events);
    for (const Ref<AbilityTagRef> tag : std::exchange(run.unchosenAbilityTags, {}))
        CreateShowSelectAbilityDialogEventEntity(
            contexts.events, std::make_shared<SelectAbilityDialogParameters>(SelectAbilityDialogCaption::Common, tag));
    if (run.room()->roomType == RoomType::Medic)
        CreateShowSelectAbilityDialogEventEntity(
            contexts.events, std::make_shared<SelectAbilityDialogParameters>(SelectAbilityDialogCaption::Medic));
}

void EcsGameplay::SubscribeToFrames() {
    const auto run = [&](Phase phase, void (MatchSystems::*pass)(const Time& time)) {
        // An error is reported, and the next pass runs all the same.
        const auto onFrame = [this, pass] { Guard([&] { ((*_systems).*pass)(GetTime()); }); };
        Application::Get().Frames(phase).Subscribe(onFrame).AddTo(_running);
    };
    run(Phase::FixedUpdate, &MatchSystems::FixedUpdate);
    run(Phase::AfterUpdate, &MatchSystems::Update);
    run(Phase::LateUpdate, &MatchSystems::LateUpdate);
    // After the systems: they fill the HUD in the first frame, and take the choice of an ability as its pause ends.
    Application::Get().Frames(Phase::LateUpdate).Subscribe([this] { PauseForAbsence(); }).AddTo(_running);
}

// Matches keep times in floats. Counted from the start of the program, their steps would be longer than a frame after
// some days, so the clock starts with the run. It starts late, as what has never happened counts as done at 0.
Time EcsGameplay::GetTime() {
    constexpr double start = 60;
    Time time = Application::Get().GetTime();
    std::optional<double>& zero = contexts.singleton.runData().clockStart;
    if (!zero) zero = time.scaled - start;
    time.scaled -= *zero;
    return time;
}

std::optional<RoomEndReasonTypes> EcsGameplay::GetEndReason() {
    if (!Match().Has<MatchEndRequestedComponent>()) return {};
    return Match().Get<MatchEndRequestedComponent>().roomEndReason;
}

void EcsGameplay::OnFocus(bool hasFocus) { _needsPause = !hasFocus; }

// What pauses the match already may end while the player is away, as a window that he has closed before fades out.
void EcsGameplay::PauseForAbsence() {
    if (!_needsPause || Match().Has<PausedComponent>() || GetEndReason()) return;
    _needsPause = false;
    _services->windowProvider->ShowPauseWindow(contexts.singleton.options().gameplayType);
}

void EcsGameplay::FinishGameplay() {
    if (!_services || Match().Has<GameplayFinishedComponent>()) return;
    Match().Set<GameplayFinishedComponent>(true);
    _running.Clear();
    Application::Get().SetTimeScale(1);
    if (GetEndReason()) StorePlayerInRunData(contexts);
}

void EcsGameplay::HideHudElements() {
    const HUDEntity hud = contexts.hUD.GetUniqueEntity<HUDComponent>();
    if (hud.Has<GameObjectComponent>()) hud.Get<GameObjectComponent>().go->activeSelf(false);
}

void EcsGameplay::UnloadGameplay() {
    if (!_services) return;
    FirstError error;
    error.Guard([&] { FinishGameplay(); });
    const auto services = std::exchange(_services, nullptr);
    if (currentMatch == this) currentMatch = nullptr;
    error.Guard([&] { services->cts.Cancel(); });
    error.Guard([&] { _tasks.Cancel(); });

    const auto deleteAll = [](auto& context) {
        for (const auto entity : context.Entities()) entity.template Set<ToDeleteComponent>(true);
    };
    std::apply([&](auto&... all) { (deleteAll(all), ...); },
        std::tie(contexts.game, contexts.hUD, contexts.effects, contexts.modifiers, contexts.events, contexts.sfx));
    if (_systems) {
        error.Guard([&] { _systems->Clean(); });
        error.Guard([&] { _systems->TearDown(); });
    }
    error.Guard([&] { services->disposables.Dispose(); });
    services->windowProvider.reset();
    if (_scene) error.Guard([&] { Application::Get().CloseScene(*_scene); });
    _systems.reset();
    contexts.view.serviceLocator.reset();
    error.Guard([&] { contexts.Reset(); });
    error.Raise();
}

} // namespace Gameplay
