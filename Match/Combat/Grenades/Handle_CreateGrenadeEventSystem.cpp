#include "Combat/Characters/CharacterBody.h"
#include "Combat/Grenades/GrenadeBehaviour.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/MatchSystem.h"
#include "Diagnostics/Log.h"
#include "Records/Projectiles.h"
#include "Scene/SceneObject.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::ECS::Systems {

namespace {

// Turns requests for grenades into flying bodies. One whose template is broken is logged and dropped.
class Handle_CreateGrenadeEventSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _requests) {
            event.Set<ToDeleteComponent>(true);
            const auto& request = event.Get<CreateGrenadeEventComponent>();
            const GameEntity thrower = _contexts.game.Find<EntityIdComponent>(request.entityCharacterId);
            if (!request.projectileConfig || !request.projectileConfig->projectileRef || !thrower ||
                thrower.Has<DeadComponent>() || thrower.Has<StunnedComponent>())
                continue;
            const GameEntity grenade = _contexts.game.CreateEntity();
            try {
                Launch(grenade, request, thrower);
            } catch (const std::exception& error) {
                grenade.Set<ToDeleteComponent>(true);
                LOG(Error, "The grenade {0} cannot be created: {1}", request.projectileConfig->projectileRef->id,
                    String(error.what()));
            }
        }
    }

private:
    void Launch(GameEntity grenade, const CreateGrenadeEventComponent& request, GameEntity thrower) {
        const Ref<ProjectilePropertiesRef> record = request.projectileConfig->projectileRef;
        SceneObject& object = GetPooledObject(_contexts, grenade, record->logicsPath);
        const Handle<GrenadeBehaviour> behaviour = object.GetComponent<GrenadeBehaviour>();
        behaviour->Init(record->hitPartVelocityMultiplier);
        object.layer(Common::LayerConsts::ProjectileLayer);
        object.transform.position(request.origin);
        object.transform.rotation(Quaternion::LookRotation(request.throwVector));
        behaviour->rigidbodyLink->ResetInertia();
        behaviour->rigidbodyLink->velocity = request.throwVector;
        for (const GameEntity ignored :
            {thrower, _contexts.game.Find<EntityIdComponent>(request.projectileData->ignoreCharacterId)})
            for (Collider* collider : GetCharacterColliders(ignored)) behaviour->AddCollisionIgnore(*collider);

        grenade.Add<EntityIdComponent>(_contexts.game.entityIdFactory->Create());
        grenade.Add<GameObjectComponent>(&object);
        grenade.Add<TransformComponent>(&object);
        grenade.Add<RigidbodyComponent>(behaviour->rigidbodyLink);
        grenade.Add<ColliderComponent>(behaviour->grenadeCollider);
        grenade.Set<EnemyComponent>(thrower.Has<EnemyComponent>());
        grenade.Add<SpawnedByDataComponent>(thrower.Has<BossCharacterComponent>(), GetCharacterWaveId(thrower));
        // It keeps its kind, whatever buffs do to the thrower's grenade meanwhile.
        grenade.Add<ProjectileComponent>(ProjectileComponent{.creationTime = _contexts.game.Get<TimeComponent>().time,
            .firstCollisionTime = -1.f,
            .lifetime = -1.f,
            .instigatorEntityCharacterId = request.entityCharacterId,
            .targetEntityCharacterId = request.targetEntityCharacterId,
            .projectileConfig = std::make_shared<ProjectileConfiguration>(*request.projectileConfig),
            .projectileData = request.projectileData});
        grenade.Add<GrenadeBehaviourComponent>(behaviour);
    }

    const EventsGroup _requests =
        _contexts.events.GetGroup<AllOf<CreateGrenadeEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<Handle_CreateGrenadeEventSystem> handle_CreateGrenadeEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
