#include "Combat/Buffs/BuffSystem.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/GameplayGeometry.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"
#include "Render/Camera.h"
#include "Scene/SceneObject.h"

// The player's mortar marks an enemy, and a grenade falls on him.
namespace Gameplay::ECS::Systems {

namespace {

class MortarBuffSystem final : public BuffSystem<MortarBuffComponent> {
public:
    using BuffSystem::BuffSystem;

private:
    void Begin(ModifiersEntity entity, const MortarBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        const GameEntity target = buff.grenadeRef ? FindTarget(owner, buff) : nullptr;
        if (!target) return;
        const EntityId targetId = target.Get<EntityIdComponent>().id;
        _contexts.game.CreateEntity().Add<MortarComponent>(MortarComponent{.duration = buff.telegraphDuration,
            .startTime = _contexts.game.Get<TimeComponent>().time,
            .targetEntityCharacterId = targetId,
            .instigatorEntityCharacterId = owner.Get<EntityIdComponent>().id,
            .grenadeRef = buff.grenadeRef,
            .damageRef = buff.damageRef});
        CreateEvent<CreateTelegraphZoneCircleEventComponent>(
            _contexts.events, CreateTelegraphZoneCircleEventComponent{.zoneRef = buff.zoneRef,
                                  .characterId = targetId,
                                  .radius = buff.telegraphRadius,
                                  .duration = buff.telegraphDuration,
                                  .position = GetPosition(target),
                                  .updateByOwnerTransform = true});
        CreatePlaySfx(_contexts.sfx, entity.Get<BuffComponent>().modifierRef->sfxName.id, GetPosition(target));
    }

    // The nearest one in sight.
    GameEntity FindTarget(GameEntity owner, const MortarBuffComponent& buff) const {
        const Camera* camera = owner.Has<CameraComponent>() ? owner.Get<CameraComponent>().camera.Get() : nullptr;
        if (!camera) return nullptr;
        const Vector3 forward = ForwardOf(camera->Object().transform);
        const float angle = std::min(buff.targetSectorAngleDegrees, 90.f) * std::numbers::pi_v<float> / 180;
        GameEntity nearest;
        float limit = buff.maxTargetSqrDistance;
        for (const GameEntity enemy : _enemies) {
            const float distance = GetSqrDistance(enemy, owner);
            if (distance > limit || Dot(forward, Normalize(GetPosition(enemy) - GetPosition(owner))) < std::cos(angle))
                continue;
            nearest = enemy;
            limit = distance;
        }
        return nearest;
    }

    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, EnemyComponent, TransformComponent, EntityIdComponent>,
            NoneOf<DeadComponent>>();
};
const MatchSystem<MortarBuffSystem> mortarBuffSystem;

class UpdateMortarSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float now = _contexts.game.Get<TimeComponent>().time;
        for (const GameEntity entity : _mortars) {
            const auto& mortar = entity.Get<MortarComponent>();
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(mortar.targetEntityCharacterId);
            const bool isThere = target.Has<TransformComponent>() && !target.Has<ToDeleteComponent>();
            if (isThere && now < mortar.startTime + mortar.duration) continue;
            if (isThere) Drop(mortar, target, now);
            entity.Set<ToDeleteComponent>(true);
        }
    }

private:
    void Drop(const MortarComponent& mortar, GameEntity target, float now) {
        auto data = MakeProjectileData(_contexts.singleton, mortar.damageRef);
        data->isSecondary = true;
        CreateEvent(_contexts.events, EventLife::ThisPass)
            .Add<CreateGrenadeEventComponent>(
                CreateGrenadeEventComponent{.entityCharacterId = mortar.instigatorEntityCharacterId,
                    .origin = GetPosition(target) + Vector3{0, GetDropHeight(target), 0},
                    .throwVector = Vector3{0, -mortar.grenadeRef->throwVelocityMin, 0},
                    .startTime = now,
                    .targetEntityCharacterId = mortar.targetEntityCharacterId,
                    .projectileConfig = std::make_shared<ProjectileConfiguration>(mortar.grenadeRef),
                    .projectileData = std::move(data)});
    }

    // An armoured bot is hit from just above it.
    static float GetDropHeight(GameEntity target) {
        if (!target.Has<ArmorComponent>() || !target.Has<BotComponent>()) return 3;
        return target.Get<BotComponent>().config->botPrototypeRef->height / 2 + 0.5f;
    }

    const GameGroup _mortars = _contexts.game.GetGroup<AllOf<MortarComponent>, NoneOf<ToDeleteComponent>>();
};
const MatchSystem<UpdateMortarSystem> updateMortarSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
