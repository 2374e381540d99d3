#include "Combat/Projectiles/Missiles.h"

#include "Combat/Projectiles/LaunchData.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"
#include "Records/Skills.h"
#include "Records/Weapons.h"

namespace Gameplay {

namespace {

constexpr float LifeTime = 10; // of missiles whose records don't say more

} // namespace

SpawnMissileEventComponent MissileOf(const GameConfig& config, const AI::BotAttacks& attacks) {
    const BotAttackRef& attack = *attacks.currentAttackRef;
    return {.damageZoneRef = attacks.GetAdditionalRef<DamageZoneRef>(),
        .damageRef = attack.attackDamageRef,
        .lifeTime = LifeTime,
        .speed = attacks.GetValue(AttackParams::projectileSpeed),
        .radius = attacks.GetValue(AttackParams::projectileRadius),
        .damageRadius = attacks.GetValue(AttackParams::damageRadius),
        .missileFX = attack.shotFX,
        .missileHitFlashFX = attack.shotHitFX,
        .missileHitEnvFlashFX = attack.shotHitEnvFX,
        .missileSFX = attack.shotSFX,
        .missileHitFlashSFX = attack.shotHitSFX,
        .newMissileHitEnvFlashSFX = attack.shotHitEnvSFX,
        .missileHitCameraShakeFX = attack.shotHitCameraShakeFX,
        .missilePrefabName = attack.projectilePrefab,
        .projectileDamageCurve = config.curveConfig.projectileDamageCurve};
}

SpawnMissileEventComponent MissileOf(const GameConfig& config, const AirStrikeRef& strike) {
    return {.damageZoneRef = strike.damageZoneRef,
        .lifeTime = LifeTime,
        .speed = strike.projectileSpeed,
        .radius = strike.projectileRadius,
        .damageRadius = strike.damageRadius,
        .missileFX = strike.shotFX,
        .missileHitFlashFX = strike.shotHitFX,
        .missileHitEnvFlashFX = strike.shotHitEnvFX,
        .missileSFX = strike.shotSfx,
        .missileHitFlashSFX = strike.shotHitSfx,
        .newMissileHitEnvFlashSFX = strike.shotHitEnvSfx,
        .missileHitCameraShakeFX = strike.shotHitCameraShakeFX,
        .missilePrefabName = strike.projectilePrefab,
        .projectileDamageCurve = config.curveConfig.projectileDamageCurve};
}

SpawnMissileEventComponent MissileOf(const WeaponProjectilePropertiesRef& properties) {
    return {.damageZoneRef = properties.damageZoneRef,
        .lifeTime = properties.lifetime,
        .speed = properties.speed,
        .radius = properties.radius,
        .height = properties.height,
        .damageRadius = properties.explosionRadius,
        .missileFX = properties.projectileFX,
        .missileHitFlashFX = properties.explosionFX,
        .missileHitEnvFlashFX = properties.explosionEnvFX,
        .missileHitFlashSFX = properties.explosionSFX,
        .newMissileHitEnvFlashSFX = properties.explosionEnvSFX,
        .missileHitCameraShakeFX = properties.explosionCameraShakeFX,
        .missilePrefabName = properties.projectilePrefab};
}

float GetMarkRadius(float damageRadius) {
    constexpr float margin = 0.5f; // for his body, and for the last frame of a missile's flight
    return damageRadius + margin;
}

float GetMarkRadius(const SpawnMissileEventComponent& missile) {
    return std::max(GetMarkRadius(missile.damageRadius), missile.damageZoneRef ? missile.damageZoneRef->radius : 0);
}

GameEntity SpawnMissileEntity(Contexts& contexts, const SpawnMissileEventComponent& missile) {
    const Vector3 position = missile.launchData->LaunchPos(), direction = missile.launchData->Direction();
    CreatePlaySfx(contexts.sfx, missile.missileSFX.id, position);
    const GameEntity caster = contexts.game.Find<EntityIdComponent>(missile.instigatorEntityCharacterId);
    if (!caster) return nullptr;

    auto damage = std::make_shared<ProjectileData>();
    damage->damageRef = missile.damageRef;
    damage->isEnemy = caster.Has<EnemyComponent>();
    damage->isBoss = caster.Has<BossCharacterComponent>();
    if (caster.Has<BotSpawnDataComponent>()) damage->waveId = caster.Get<BotSpawnDataComponent>().waveId;
    damage->projectileDamageCurve = missile.projectileDamageCurve;

    const GameEntity entity = contexts.game.CreateEntity();
    entity.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    entity.Add<PositionComponent>(position);
    entity.Add<RotationComponent>(Quaternion::LookRotation(direction));
    entity.Set<EnemyComponent>(damage->isEnemy);
    entity.Add<SpawnedByDataComponent>(damage->isBoss, damage->waveId);
    if (!missile.missileFX.IsNullOrEmpty()) entity.Add<MissileFXComponent>(missile.missileFX);
    MissileComponent data{.casterId = missile.instigatorEntityCharacterId,
        .launchData = missile.launchData,
        .lifeTime = missile.lifeTime,
        .direction = direction,
        .projectileData = std::move(damage),
        .radius = missile.radius,
        .height = missile.height,
        .damageRadius = missile.damageRadius,
        .speed = missile.speed,
        .damageZoneRef = missile.damageZoneRef,
        .missilePrefabName = missile.missilePrefabName,
        .missileHitFlashFX = missile.missileHitFlashFX,
        .missileHitEnvFlashFX = missile.missileHitEnvFlashFX,
        .missileHitFlashSFX = missile.missileHitFlashSFX,
        .missileHitEnvFlashSFX = missile.newMissileHitEnvFlashSFX,
        .missileHitCameraShakeFX = missile.missileHitCameraShakeFX,
        .missileSpeedCurve = missile.missileSpeedCurve};
    if (caster.Has<BotComponent>()) {
        const auto& config = *caster.Get<BotComponent>().config;
        data.invokerBotPrototypeRef = config.botPrototypeRef;
        data.invokerBotAttackRef = config.attacks.currentAttackRef;
    }
    entity.Add<MissileComponent>(std::move(data));
    return entity;
}

EventsEntity CreateSpawnMissileEvent(Contexts& contexts, SpawnMissileEventComponent missile, float delay) {
    return CreateDelayedEvent<SpawnMissileEventComponent>(
        contexts.events, contexts.game.Get<TimeComponent>().time + delay, std::move(missile));
}

MissileHitAssets HitAssetsOf(const MissileComponent& missile, bool isEnvironment) {
    const auto choose = [&](const String& environment, const String& body) {
        return isEnvironment && !environment.IsNullOrEmpty() ? environment : body;
    };
    return {choose(missile.missileHitEnvFlashFX, missile.missileHitFlashFX),
        choose(missile.missileHitEnvFlashSFX.id, missile.missileHitFlashSFX.id)};
}

} // namespace Gameplay
