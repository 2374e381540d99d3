#include "Run/EcsGameplay.h"

#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Room.h"
#include "Core/Components/Sfx.h"
#include "Core/Components/Singleton.h"
#include "Core/Views/ViewServiceLocator.h"
#include "Scene/Application.h"
#include "Streams/FirstError.h"

namespace Gameplay {

EcsGameplay::EcsGameplay(std::shared_ptr<ECS::Components::ServiceLocatorComponent> services,
    std::shared_ptr<GameplayOptions> options, std::shared_ptr<RunDataManager> runData,
    std::shared_ptr<Kvd::Gameplay::VFXs::IVfxAssetProvider> vfxAssets, std::shared_ptr<ISoundManager> soundManager,
    std::shared_ptr<Kvd::Pooling::IAsyncGameObjectPool> pool) {
    contexts.vfx.assetProvider = std::move(vfxAssets);
    contexts.view.pool = std::move(pool);
    contexts.sfx.Set<SfxServiceLocatorComponent>(contexts.game.entityIdFactory, std::move(soundManager));
    contexts.hUD.Set<HUDComponent>(true);

    contexts.singleton.Set<UniqueComponent>(true);
    const SingletonEntity match = contexts.singleton.uniqueEntity();
    match.Add<GameplayOptionsComponent>(std::move(options));
    match.Add<RunDataComponent>(std::move(runData));
    match.Add<::ServiceLocatorComponent>(std::move(services));
    match.Add<MiscParamsComponent>(1.f, 3, AbilitySelectionMode::Single, 1.f);
    match.Add<DropTriggerWeightChangersComponent>();
}

EcsGameplay::~EcsGameplay() {
    try {
        UnloadGameplay();
    } catch (...) {
        ReportUnhandled(std::current_exception());
    }
}

void EcsGameplay::LoadGameplay() {
    const SingletonEntity match = contexts.singleton.uniqueEntity();
    match.Add<FrameCounterComponent>();
    match.Set<ZeroFrameComponent>(true);
    _systems.emplace(contexts);
    _systems->Initialize();
    contexts.view.serviceLocator =
        std::make_shared<Kvd::Features::Gameplay::View::Services::ViewServiceLocator>(contexts);
}

void EcsGameplay::StartGameplay() {
    contexts.singleton.uniqueEntity().Add<MatchStarted>(true, true);
    const auto run = [&](Phase phase, void (MatchSystems::*pass)(const Time& time)) {
        const auto onFrame = [this, pass] { ((*_systems).*pass)(Application::Get().GetTime()); };
        Application::Get().Frames(phase).Subscribe(onFrame).AddTo(_frames);
    };
    run(Phase::FixedUpdate, &MatchSystems::FixedUpdate);
    run(Phase::AfterUpdate, &MatchSystems::Update);
    run(Phase::LateUpdate, &MatchSystems::LateUpdate);
}

void EcsGameplay::FinishGameplay() {
    contexts.singleton.uniqueEntity().Set<GameplayFinishedComponent>(true);
    _frames.Clear();
}

void EcsGameplay::UnloadGameplay() {
    if (!_systems) return;
    FinishGameplay();
    const auto deleteAll = [](auto&... all) {
        const auto deleteIn = [](auto& context) {
            for (const auto entity : context.Entities()) entity.template Set<ToDeleteComponent>(true);
        };
        (deleteIn(all), ...);
    };
    deleteAll(contexts.game, contexts.singleton, contexts.hUD, contexts.effects, contexts.modifiers, contexts.events,
        contexts.sfx);
    FirstError error;
    error.Guard([&] { _systems->Clean(); });
    error.Guard([&] { _systems->TearDown(); });
    _systems.reset();
    contexts.Reset();
    error.Raise();
}

} // namespace Gameplay
