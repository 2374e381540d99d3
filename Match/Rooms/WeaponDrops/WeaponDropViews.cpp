#include "Combat/WeaponDrops/WeaponDropTooltipAssetProvider.h"
#include "Core/Components/Cutscenes.h"
#include "Core/Components/Drops.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/BindViewSystem.h"
#include "Core/Views/LinkedView.h"
#include "Core/Views/ThroughWalls.h"
#include "Models/Figure.h"
#include "Rooms/Drops/DropItemView.h"
#include "Rooms/WeaponDrops/ActiveCharacterCameraProvider.h"
#include "Rooms/WeaponDrops/WeaponDrop.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

// What shows a weapon on the ground: its model, the effect of its rarity, and the sign of its element.
namespace Gameplay {

// The model floats tilted and turns, outlined in the colour of its rarity.
struct WeaponDropView final : LinkedView<GameEntity> {
    void Activate() override {
        const WeaponDropData& data = GetDroppedWeaponData(entity());
        for (Figure* figure : Object().GetComponentsInChildren<Figure>())
            figure->Wear(data.weaponRef()->rarityRef->id.id);
        SetOutlineColor(Object(), data.colorOutline());
    }
    void Draw() override {
        constexpr double degreesPerSecond = 60;
        const auto yaw = static_cast<float>(std::fmod(Application::Get().GetTime().scaled * degreesPerSecond, 360));
        const Transform& root = GetWeaponDropObject(entity())._weaponRoot->transform;
        Object().transform.position(root.position());
        Object().transform.rotation(_shouldSyncRotation ? root.rotation() : Quaternion::Euler({-20, yaw, 0}));
        OutlineThroughWalls(Object(), IsInLesson() ? OutlineKind::Aim : OutlineKind::None);
    }
    // The tutorial asks the player to take it.
    bool IsInLesson() const {
        GameContext& game = contexts().game;
        return game.Has<TutorialComponent>() &&
               game.Get<TutorialComponent>().currentTutorialStep == GameplayTutorialCommonStep::TUTORIAL_WEAPON;
    }

    bool _shouldSyncRotation = false;
};
DESCRIBED(WeaponDropView)
DESCRIBE(WeaponDropView, BASE(Component) FIELDS(_shouldSyncRotation))

struct WeaponDropRarityEffectView final : LinkedView<GameEntity> {
    void Activate() override {
        const Color color = GetDroppedWeaponData(entity()).colorFx();
        SetEffectColor(Object(), color);
        for (Figure* ring : Object().GetComponentsInChildren<Figure>()) ring->tint = color;
    }
    void Draw() override {
        Object().transform.position(GetWeaponDropObject(entity())._rarityEffectRoot->transform.position());
    }
};
DESCRIBED(WeaponDropRarityEffectView)
DESCRIBE(WeaponDropRarityEffectView, BASE(Component))

struct WeaponDropElementalIconView final : LinkedView<GameEntity> {
    void Activate() override { Object().RequireComponent<ActiveCharacterCameraProvider>().Init(contexts().game); }
    void Draw() override {
        const Transform& root = GetWeaponDropObject(entity())._elementalEffectRoot->transform;
        Object().transform.position(root.position());
        Object().transform.rotation(root.rotation());
    }
};
DESCRIBED(WeaponDropElementalIconView)
DESCRIBE(WeaponDropElementalIconView, BASE(Component))

namespace {

struct BindWeaponDropPartSystem : BindViewSystem<GameContext> {
    explicit BindWeaponDropPartSystem(Contexts& contexts)
        : BindViewSystem(contexts, contexts.game.GetGroup<AllOf<WeaponDropComponent>>()),
          _singleton(contexts.singleton) {}

protected:
    SingletonContext& _singleton;
};

struct BindWeaponDropViewSystem final : BindWeaponDropPartSystem {
    using BindWeaponDropPartSystem::BindWeaponDropPartSystem;

    Async<Handle<SceneObject>> FindPrefab(GameEntity drop, CancellationToken) override {
        const WeaponDropData& data = GetDroppedWeaponData(drop);
        const WeaponAssetsRef& assets = *data.weaponRef()->assetsRef;
        return FindTemplate(data.dropPointTransform ? assets.dropPrefabArmory : assets.dropPrefab);
    }
};
const MatchSystem<BindWeaponDropViewSystem> bindWeaponDropViewSystem;

struct BindWeaponDropRarityViewSystem final : BindWeaponDropPartSystem {
    using BindWeaponDropPartSystem::BindWeaponDropPartSystem;

    Async<Handle<SceneObject>> FindPrefab(GameEntity drop, CancellationToken) override {
        const bool hasRoot = bool(GetWeaponDropObject(drop)._rarityEffectRoot);
        return FindTemplate(hasRoot ? _singleton.services().gameplayCommonRef->weaponRarityEffectPath : String());
    }
};
const MatchSystem<BindWeaponDropRarityViewSystem> bindWeaponDropRarityViewSystem;

struct BindWeaponDropElementalIconViewSystem final : BindWeaponDropPartSystem {
    using BindWeaponDropPartSystem::BindWeaponDropPartSystem;

    Async<Handle<SceneObject>> FindPrefab(GameEntity drop, CancellationToken) override {
        const auto assets = _singleton.services().Resolve<WeaponDropTooltipAssetProvider>();
        return FindTemplate(assets->Get(GetDroppedWeaponData(drop).weaponRef()).weaponElementalDropPrefabPath);
    }
};
const MatchSystem<BindWeaponDropElementalIconViewSystem> bindWeaponDropElementalIconViewSystem;

} // namespace
} // namespace Gameplay
