#include "Launcher/LaunchedRun.h"

#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/ServiceLocator.h"
#include "HordeEvent/HordeEventBasePoints.h"
#include "Records/GameConfig.h"
#include "Render/Camera.h"
#include "Run/GameplayRegistrator.h"
#include "Run/IRegionGameplayScreen.h"
#include "Scene/Application.h"
#include "Screens/Settings/SettingsWindowViewModel.h"
#include "Settings/PersistentSettings.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Types/Random.h"

namespace Roomfall {

using namespace Gameplay;

namespace {

GameplayOptions SeedAndGetOptions(const LaunchChoices& choices, const IReference& reference) {
    if (choices.seed) Random::Seed(*choices.seed);
    return GetGamePlayOptions(choices, reference);
}

} // namespace

LaunchedRun::LaunchedRun(Jub::DI::IScope& root, std::shared_ptr<IReference> reference, const LaunchChoices& choices)
    : LaunchedRun(root, reference, SeedAndGetOptions(choices, *reference), choices.usesDropCounters) {}

LaunchedRun::LaunchedRun(
    Jub::DI::IScope& root, std::shared_ptr<IReference> reference, GameplayOptions options, bool usesDropCounters) {
    const std::shared_ptr<GameplayDrop> drop = GameplayRegistrator::CreateRunDrop(options.gameplaySeed);
    if (usesDropCounters) drop->SetCounters(GetDropCounters(options, *reference));

    Jub::DI::Container container;
    GameplayRegistrator::RegisterGameplay(container.Scope("gameplay"));
    container.Scope("gameplay").Bind<Kvd::Ibo::UI::Root::IPersistentSettings, Kvd::Ibo::UI::Root::PersistentSettings>();
    BindWindow<ShowSettingsWindow, Kvd::Settings::Presentation::SettingsWindowViewModel>(
        container.Scope("gameplay"), Kvd::Ibo::UI::Root::Background::Blurred);
    const auto parent = std::static_pointer_cast<Jub::DI::IConfigurableScope>(root.shared_from_this());
    _scope = container.OpenScope("gameplay", parent, Jub::DI::Inherit::Everything);
    _scope->SetContext<Ref<GameConfigRef>>(reference->GetAll<GameConfigRef>()[0]);
    _scope->SetContext<IHordeEventPointsCalculator>(std::make_shared<HordeEventPointsCalculatorDummy>(reference));
    _scope->SetContext<IReference>(std::move(reference)).ExternallyOwned();
    _scope->SetContext<GameplayOptions>(std::make_shared<GameplayOptions>(std::move(options)));
    _scope->SetContext<GameplayDrop>(drop);
}

LaunchedRun::~LaunchedRun() {
    Guard([this] { _ending.Cancel(); });
    Guard([this] { _tasks.Cancel(); });
    Guard([this] { _scope->Dispose(); });
}

Async<> LaunchedRun::ShowLoading() { return _scope->Resolve<IRegionGameplayScreen>()->ShowLoading(_ending.Token()); }

Async<> LaunchedRun::Preview() {
    co_await _scope->Resolve<RegionGameplay>()->LoadGameplay(_ending.Token());
    EcsGameplay& match = *EcsGameplay::Current();
    match.HideHudElements();
    for (Camera* camera : Application::Get().FindComponents<Camera>()) camera->enabled(false);
    SceneObject& hero = *GetActiveCharacter(match.contexts.game).Get<GameObjectComponent>().go;
    hero.activeSelf(false);
    SceneObject& walker = InstantiatePrefab(match.contexts.game.CreateEntity(), "Debug/LevelWalker");
    walker.transform.position(hero.transform.position());
    walker.transform.rotation(hero.transform.rotation());
}

Async<RegionGameplayOutcome> LaunchedRun::Play() {
    const auto region = _scope->Resolve<RegionGameplay>();
    const Disposable focus = Application::Get().focused.Subscribe([&](bool hasFocus) { region->OnFocus(hasFocus); });
    co_await region->LoadGameplay(_ending.Token());
    RegionGameplayOutcome outcome = co_await region->StartGameplay(_ending.Token());
    region->CloseGameplay();
    co_return outcome;
}

} // namespace Roomfall
