#include "Combat/Projectiles/Zones.h"

#include "Combat/Buffs/Filters.h"
#include "Combat/Buffs/Radius.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Events/DamageEvents.h"
#include "Physics/Casts.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"

namespace Gameplay {

GameEntity CreateDamageZone(Contexts& contexts, EntityId ownerId, bool isEnemy, SpawnedByDataComponent spawnedBy,
    Ref<DamageZoneRef> record, Vector3 position) {
    const GameEntity zone = contexts.game.CreateEntity();
    zone.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    auto& data = zone.Add<DamageZoneComponent>();
    data.entityCharacterId = ownerId;
    data.position = position;
    data.radius = GetRadius(contexts, ownerId, record->radius, RadiusOwnerType::DamageZone);
    data.duration = record->duration;
    data.period = record->period;
    data.eotRef = record->eotRef;
    data.eotPeriod = record->eotPeriod;
    data.damageZoneRef = record;
    zone.Set<EnemyComponent>(isEnemy);
    zone.Add<SpawnedByDataComponent>(spawnedBy);
    return zone;
}

GameEntity CreateDamageZone(Contexts& contexts, GameEntity owner, Ref<DamageZoneRef> record, Vector3 position) {
    const GameEntity zone = CreateDamageZone(contexts, owner.Get<EntityIdComponent>().id, owner.Has<EnemyComponent>(),
        {owner.Has<BossCharacterComponent>(), GetCharacterWaveId(owner)}, record, position);
    const AnalyticDamageEventInfo bot = GetAnalyticDamageEventInfo(owner);
    zone.Get<DamageZoneComponent>().invokerBotPrototypeRef = bot.botPrototypeRef;
    zone.Get<DamageZoneComponent>().invokerBotAttackRef = bot.botAttackRef;
    return zone;
}

void CreateMissileDamageZone(Contexts& contexts, GameEntity missile, int32_t groundLayers) {
    const auto& data = missile.Get<MissileComponent>();
    if (!data.damageZoneRef || contexts.singleton.uniqueEntity().Has<ScenarioReadyToCompleteComponent>()) return;
    const GameEntity zone = CreateDamageZone(contexts, data.casterId, missile.Has<EnemyComponent>(),
        missile.Has<SpawnedByDataComponent>() ? missile.Get<SpawnedByDataComponent>() : SpawnedByDataComponent(),
        data.damageZoneRef, FindGround(data.hitPos, groundLayers));
    zone.Get<DamageZoneComponent>().invokerBotPrototypeRef = data.invokerBotPrototypeRef;
    zone.Get<DamageZoneComponent>().invokerBotAttackRef = data.invokerBotAttackRef;
}

Vector3 FindGround(Vector3 position, int32_t layers) {
    const RaycastHit hit = Physics::Raycast({position + Vector3{0, 0.1f, 0}, {0, -1, 0}}, 10, layers);
    return hit.collider ? hit.point : position;
}

GameEntity CreateSingularityPointEntity(GameContext& game, Vector3 position, float duration, float radius,
    float attractVelocity, const List<Ref<BotCategoryRef>>& categories) {
    const GameEntity point = game.CreateEntity();
    point.Add<EntityIdComponent>(game.entityIdFactory->Create());
    point.Add<SingularityPointComponent>(SingularityPointComponent{.position = position,
        .duration = duration,
        .startTime = game.Get<TimeComponent>().time,
        .radius = radius,
        .attractVelocity = attractVelocity,
        .botCategoryRefs = categories.Clone()});
    return point;
}

void BecomeSingularity(Contexts& contexts, GameEntity explosive, EntityId ownerId, Ref<EntityRef> record,
    Vector3 position, const std::function<void(const ModifierRef&)>& show) {
    for (const ModifiersEntity entity : contexts.modifiers.GetGroup<AllOf<SingularityBuffComponent, BuffComponent>>()) {
        const auto& buff = entity.Get<SingularityBuffComponent>();
        if (!IsEntityFit(buff.affectedEntityRefs, record)) continue;
        const GameEntity point = CreateSingularityPointEntity(contexts.game, position, buff.duration,
            GetRadius(contexts, ownerId, buff.radius, RadiusOwnerType::Singularity), buff.attractVelocity,
            buff.botCategoryRefs);
        explosive.Replace<SingularityPointDependenceComponent>(point.Get<EntityIdComponent>().id);
        show(*entity.Get<BuffComponent>().modifierRef);
    }
}

bool IsHeldBySingularity(const GameContext& game, GameEntity explosive) {
    return explosive.Has<SingularityPointDependenceComponent>() &&
           game.Find<EntityIdComponent>(
               explosive.Get<SingularityPointDependenceComponent>().singularityDependenceEntityId);
}

} // namespace Gameplay
