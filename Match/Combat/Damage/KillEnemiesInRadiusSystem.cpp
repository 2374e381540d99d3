#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Records/Damage.h"

namespace Gameplay::ECS::Systems {

namespace {

// All but bosses die around a player who comes back to life, whatever their height.
struct KillEnemiesInRadiusSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity request : _requests) {
            request.Set<ToDeleteComponent>(true);
            const auto& [center, radius] = request.Get<KillEnemiesInRadiusEventComponent>();
            for (const GameEntity enemy : _enemies) {
                const Vector3 offset = GetPosition(enemy) - center;
                if (offset.x * offset.x + offset.z * offset.z <= radius * radius) Kill(enemy);
            }
            const GameEntity player = GetActiveCharacter(_contexts.game);
            if (player.Has<PlayerDeathReviveProcessComponent>())
                player.Get<PlayerDeathReviveProcessComponent>().enemiesWasKilled = true;
        }
    }

private:
    void Kill(GameEntity enemy) {
        const EntityId id = enemy.Get<EntityIdComponent>().id;
        CreateDamageEventEntity(_contexts, id, id, {}, nullptr,
            _contexts.singleton.services().gameplayCommonRef->fullHealthDamageRef,
            HitDescriptor{
                .hitPosition = GetPosition(enemy), .invokerPosition = GetPosition(enemy), .type = HitEffectType::Body},
            std::nullopt, EventLife::NextPass);
    }

    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<KillEnemiesInRadiusEventComponent>>();
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<EnemyComponent, CharacterComponent, TransformComponent, EntityIdComponent>,
            NoneOf<DeadComponent, BossCharacterComponent>>();
};
const MatchSystem<KillEnemiesInRadiusSystem> killEnemiesInRadiusSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
