/*
 * Turns the hazard placeholders that the level load left in the scene into live match entities
 * when the systems initialize. The type of a placeholder's record picks the path: a barrel becomes
 * a cloned scene object with a character entity, a damage zone goes through CreateDamageZone. The
 * placeholder is destroyed once its hazard exists.
 */
#include "Combat/Characters/CharacterBody.h"
#include "Combat/Projectiles/Zones.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Rooms/Hazards/ExplosiveBarrelView.h"
#include "Rooms/Hazards/HazardSceneObjectsSpawner.h"
#include "Scene/Instantiate.h"
#include "Types/Random.h"

namespace Gameplay::ECS::Systems {
namespace {

using Kvd::Features::Gameplay::Hazards::Runtime::HazardSceneObjectView;

// Turns the placeholders of the level load into barrels and damage zones.
class CreateGameEntitiesFromHazardSceneObjectsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        // Without level data nothing is converted, and placeholders, if there are some, stay where
        // they are.
        if (!_contexts.singleton.uniqueEntity().Has<LevelDataComponent>()) return;
        for (const HazardSceneObjectView* placeholder : Application::Get().FindComponents<HazardSceneObjectView>()) {
            const Vector3 position = placeholder->Object().transform.position();
            // A record of neither kind throws, so a new kind of hazard needs its own branch here.
            if (const auto barrel = placeholder->hazardRef.As<ExplosiveBarrelRef>())
                CreateExplosiveBarrelHazard(barrel, *placeholder->prefab, position);
            else if (const auto zone = placeholder->hazardRef.As<DamageZoneHazardRef>())
                CreateDamageZone(
                    _contexts, _contexts.game.entityIdFactory->Create(), true, {}, zone->damageZoneRef, position);
            else
                throw ArgumentOutOfRangeException("hazardRef");
            placeholder->Object().Destroy();
        }
    }

private:
    // A barrel is a character, so that weapons can hurt it.
    void CreateExplosiveBarrelHazard(Ref<ExplosiveBarrelRef> record, const SceneObject& prefab, Vector3 position) {
        // Checked on the template before anything is cloned, so a wrong one leaves neither a stray
        // object nor a half-built entity behind.
        if (!prefab.GetComponent<ExplosiveBarrelView>()) throw Exception("Cannot get component ExplosiveBarrelView");
        SceneObject& object = Instantiate(prefab);
        object.transform.position(position);
        // A random turn about the vertical axis only, so the barrel stays upright.
        object.transform.localEulerAngles({0, Random::Range(-180.f, 180.f), 0});
        const EntityId id = _contexts.game.entityIdFactory->Create();
        // The scene object and the entity must carry the same id, which ties what stands in the
        // scene to its character.
        object.GetComponent<ViewCharacterId>()->entityCharacterId = id;

        const GameEntity barrel = _contexts.game.CreateEntity();
        barrel.Set<CharacterComponent>(true);
        barrel.Add<EntityIdComponent>(id);
        // All three health values start equal, so the barrel begins at full health.
        barrel.Add<HealthComponent>(record->health, record->health, record->health);
        barrel.Add<TransformComponent>(&object);
        barrel.Add<ExplosiveBarrelComponent>(record, object.GetComponent<ExplosiveBarrelView>());
        barrel.Add<ShotDelayOverrideComponent>(_contexts.singleton.services().gameplayCommonRef->explosiveShotDelay);
        // As a character the barrel would fall under rules meant for fighters; these flags mark it
        // as an exception for the systems that check them.
        barrel.Set<IgnoreDeadForTelegraph>(true);
        barrel.Set<IgnoredByMinimapViewComponent>(true);
        barrel.Set<IgnoreDamageZoneComponent>(true);
        barrel.Set<IgnoreVampiricComponent>(true);
        barrel.Set<IgnoreKillCounterComponent>(true);
        barrel.Set<IgnoreChainLightningComponent>(true);
    }
};
const MatchSystem<CreateGameEntitiesFromHazardSceneObjectsSystem> createGameEntitiesFromHazardSceneObjectsSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
