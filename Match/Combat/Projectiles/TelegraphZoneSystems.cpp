#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"
#include "Records/Presentation.h"
#include "Scene/SceneObject.h"
#include "Types/Numbers.h"

// Zones on the ground warn of what is about to hit there.
namespace Gameplay::ECS::Systems {

namespace {

// Hazards warn also when they are destroyed.
bool CanWarn(GameEntity owner, bool isAfterDeath) {
    return owner && (!owner.Has<DeadComponent>() || (isAfterDeath && owner.Has<IgnoreDeadForTelegraph>()));
}

template<class Request> class CreateTelegraphZoneSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const EventsEntity event : _requests) {
            const Request& request = event.Get<Request>();
            const bool isCircle = std::is_same_v<Request, CreateTelegraphZoneCircleEventComponent>;
            if (!request.zoneRef || !CanWarn(_contexts.game.Find<EntityIdComponent>(request.characterId), isCircle))
                continue;
            const GameEntity zone = _contexts.game.CreateEntity();
            zone.Add<TelegraphZoneComponent>(TelegraphZoneComponent{.prefabPath = request.zoneRef->prefabPath,
                .ownerCharacterId = request.characterId,
                .updateByOwnerPosition = request.updateByOwnerTransform,
                .isOwnBlow = request.isOwnBlow,
                .startTime = _contexts.game.Get<TimeComponent>().time,
                .duration = request.duration});
            zone.Add<TelegraphZoneLifetimeComponent>();
            zone.Add<PositionComponent>(request.position);
            AddShape(zone, request);
        }
    }

private:
    static void AddShape(GameEntity zone, const CreateTelegraphZoneCircleEventComponent& request) {
        zone.Add<TelegraphZoneCircleComponent>(request.radius);
    }
    static void AddShape(GameEntity zone, const CreateTelegraphZoneSectorEventComponent& request) {
        zone.Add<RotationComponent>(request.rotation);
        zone.Add<TelegraphZoneSectorComponent>(request.minRadius, request.maxRadius, request.angle);
    }

    const EventsGroup _requests = _contexts.events.template GetGroup<AllOf<Request>>();
};

struct Handle_CreateTelegraphZoneCircle final : CreateTelegraphZoneSystem<CreateTelegraphZoneCircleEventComponent> {
    using CreateTelegraphZoneSystem::CreateTelegraphZoneSystem;
};
const MatchSystem<Handle_CreateTelegraphZoneCircle> handle_CreateTelegraphZoneCircle;

struct Handle_CreateTelegraphZoneSector final : CreateTelegraphZoneSystem<CreateTelegraphZoneSectorEventComponent> {
    using CreateTelegraphZoneSystem::CreateTelegraphZoneSystem;
};
const MatchSystem<Handle_CreateTelegraphZoneSector> handle_CreateTelegraphZoneSector;

class UpdateTelegraphZoneSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const auto& clock = _contexts.game.Get<TimeComponent>();
        for (const GameEntity entity : _zones) {
            auto& zone = entity.Get<TelegraphZoneComponent>();
            const GameEntity owner = _contexts.game.Find<EntityIdComponent>(zone.ownerCharacterId);
            if (zone.isOwnBlow && owner.Has<SlowdownComponent>())
                zone.startTime += clock.deltaTime * (1 - owner.Get<SlowdownComponent>().slowdownCoef);
            // What is thrown at a place lands there whatever becomes of the thrower.
            const bool isCancelled = (zone.updateByOwnerPosition && !CanWarn(owner, true)) ||
                                     (zone.isOwnBlow && owner.Has<StunnedComponent>());
            if (isCancelled || clock.time >= zone.startTime + zone.duration) {
                entity.Set<ToDeleteComponent>(true);
                continue;
            }
            entity.Get<TelegraphZoneLifetimeComponent>().normalizedLifetime =
                Clamp01((clock.time - zone.startTime) / zone.duration);
            if (zone.updateByOwnerPosition && owner.Has<TransformComponent>()) Follow(entity, owner);
        }
    }

private:
    static void Follow(GameEntity zone, GameEntity owner) {
        zone.Replace<PositionComponent>(GetPosition(owner));
        const SceneObject* body = owner.Get<TransformComponent>().transform.Get();
        if (body && zone.Has<RotationComponent>()) zone.Replace<RotationComponent>(body->transform.rotation());
    }

    const GameGroup _zones = _contexts.game.GetGroup<AllOf<TelegraphZoneComponent>, NoneOf<ToDeleteComponent>>();
};
const MatchSystem<UpdateTelegraphZoneSystem> updateTelegraphZoneSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
