#include "Core/Events/DamageEvents.h"

#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/ServiceLocator.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"

namespace Gameplay {

EventsEntity CreateDamageEventEntity(Contexts& contexts, EntityId invokerId, EntityId targetId,
    const List<Ref<DamageTagRef>>& tags, Ref<EntityRef> source, Ref<BaseDamageRef> damage,
    std::optional<HitDescriptor> hit, std::optional<AnalyticDamageEventInfo> info, EventLife life) {
    DamageInvokerData data{.entityId = invokerId, .damageMultiplier = 1};
    const GameEntity invoker = contexts.game.Find<EntityIdComponent>(invokerId);
    if (invoker.Has<EnemyComponent>()) {
        data.isEnemy = true;
        data.isBoss = invoker.Has<BossCharacterComponent>();
        if (invoker.Has<BotSpawnDataComponent>()) data.waveId = invoker.Get<BotSpawnDataComponent>().waveId;
    }
    if (invoker.Has<BotComponent>())
        data.damageMultiplier = invoker.Get<BotComponent>().config->attacks.damageMultiplier;

    const EventsEntity event = CreateEvent(contexts.events, life);
    if (hit) event.Add<HitDescriptorComponent>(std::move(*hit));
    if (info) event.Add<AnalyticDamageEventInfoComponent>(*info);
    event.Add<DamageEventComponent>(DamageEventComponent{.invokerData = data,
        .targetId = targetId,
        .damageTags = tags.Clone(),
        .damageSourceRef = source,
        .damageRef = damage});
    return event;
}

EventsEntity AutoSuicideCharacter(Contexts& contexts, GameEntity character) {
    const EntityId id = character.Get<EntityIdComponent>().id;
    const Vector3 position = GetPosition(character);
    return CreateDamageEventEntity(contexts, id, id, {}, nullptr,
        contexts.singleton.services().gameplayCommonRef->fullHealthDamageRef,
        HitDescriptor{.hitPosition = position, .invokerPosition = position, .type = HitEffectType::Body}, {},
        EventLife::NextPass);
}

AnalyticDamageEventInfo GetAnalyticDamageEventInfo(GameEntity attacker) {
    if (!attacker.Has<BotComponent>()) return {};
    const auto& config = *attacker.Get<BotComponent>().config;
    AnalyticDamageEventInfo info{config.botPrototypeRef, config.attacks.currentAttackRef};
    if (attacker.Has<ElementalShieldComponent>())
        info.botShieldTagRef = attacker.Get<ElementalShieldComponent>().damageTagRef;
    return info;
}

EventsEntity DamageCharacterEntityWithMelee(
    Contexts& contexts, GameEntity attacker, GameEntity victim, Ref<DamageRef> damage, EventLife life) {
    const AnalyticDamageEventInfo info = GetAnalyticDamageEventInfo(attacker);
    const Ref<DamageRef> attack = info.botAttackRef ? info.botAttackRef->attackDamageRef : nullptr;
    const List<Ref<DamageTagRef>> noTags;
    return CreateDamageEventEntity(contexts, attacker.Get<EntityIdComponent>().id, victim.Get<EntityIdComponent>().id,
        attack ? attack->tags : noTags, nullptr, damage,
        HitDescriptor{
            .hitPosition = GetPosition(victim), .invokerPosition = GetPosition(attacker), .type = HitEffectType::Body},
        info, life);
}

EventsEntity CreateWeaponShotEventEntity(
    EventsContext& events, std::shared_ptr<WeaponShotData> shot, EntityId ignoredCharacterId, EventLife life) {
    const EventsEntity event = CreateEvent(events, life);
    event.Add<WeaponShotEventComponent>(ignoredCharacterId);
    event.Add<WeaponShotDataComponent>(std::move(shot));
    return event;
}

EventsEntity CreateSphereDamageInvokeEventEntity(EventsContext& events, SphereDamageInvokeEventComponent explosion,
    std::shared_ptr<WeaponShotData> shot, EventLife life) {
    const EventsEntity event = CreateEvent(events, life);
    event.Add<SphereDamageInvokeEventComponent>(std::move(explosion));
    if (shot) event.Add<WeaponShotDataComponent>(std::move(shot));
    return event;
}

EventsEntity CreateMissileSphereDamageInvokeEventEntity(
    EventsContext& events, GameEntity missile, std::optional<RaycastHit> hit, float radius) {
    const auto& data = missile.Get<MissileComponent>();
    std::shared_ptr<WeaponShotData> shot;
    if (missile.Has<WeaponShotDataComponent>()) shot = missile.Get<WeaponShotDataComponent>().weaponShotData;
    const Ref<WeaponRef> weapon = shot ? shot->weaponConfig->weaponRef : nullptr;

    // By what the attack does, or the weapon, or the missile itself.
    Ref<BaseDamageRef> kind = data.invokerBotAttackRef ? data.invokerBotAttackRef->attackDamageRef
                              : weapon                 ? weapon->damageRef
                                                       : nullptr;
    if (!kind || kind->tags.IsEmpty()) kind = data.projectileData->damageRef;
    return CreateSphereDamageInvokeEventEntity(events,
        {.casterId = data.casterId,
            .position = data.hitPos,
            .projectileData = data.projectileData,
            .damageRadius = radius,
            .isEnemyCaster = missile.Has<EnemyComponent>(),
            .shotHitCameraShakeFX = data.missileHitCameraShakeFX,
            .shooterBotPrototypeRef = data.invokerBotPrototypeRef,
            .shooterBotAttackRef = data.invokerBotAttackRef,
            .damageTags = kind ? kind->tags.Clone() : List<Ref<DamageTagRef>>(),
            .damageSourceRef = weapon,
            .hitData = std::move(hit)},
        std::move(shot));
}

EventsEntity CreateEffectOverTimeAddEventEntity(
    EventsContext& events, Ref<EffectOverTimeRef> effect, EntityId invokerId, EntityId targetId, EventLife life) {
    const float duration = effect->duration;
    const EventsEntity event = CreateEvent(events, life);
    event.Add<EffectOverTimeAddEventComponent>(effect, invokerId, targetId, duration);
    return event;
}

EventsEntity CreateElementalEffectAppliedEventEntity(EventsContext& events,
    Ref<SizeDependablePresentationRef> presentation, EntityId invokerId, EntityId targetId, EventLife life) {
    const EventsEntity event = CreateEvent(events, life);
    event.Add<ElementalEffectAppliedEventComponent>(presentation, invokerId, targetId);
    return event;
}

EventsEntity CreateHealEvent(EventsContext& events, EntityId targetId, float heal, HUDVFXType vfxType,
    SoundAssetId sfxId, bool modifiable, bool isReviveHeal) {
    const EventsEntity event = CreateEvent<HealEventComponent>(events, HealEventComponent{.targetId = targetId,
                                                                           .heal = heal,
                                                                           .vfxType = vfxType,
                                                                           .sfxId = std::move(sfxId),
                                                                           .modifiable = modifiable});
    event.Set<ReviveHealComponent>(isReviveHeal);
    return event;
}

} // namespace Gameplay
