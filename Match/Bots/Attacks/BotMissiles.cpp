#include "Bots/Attacks/BotMissiles.h"

#include "Combat/Projectiles/Ballistics.h"
#include "Combat/Projectiles/Missiles.h"
#include "Combat/Weapons/WeaponShootCast.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Configurations/ReadConfig.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Records/Projectiles.h"
#include "Types/Curve.h"

namespace Gameplay::AI {

static Vector3 GetTargetPosition(const MindContext& mc, Vector3 start, Vector3 defaultPosition) {
    const BotAttacks& attacks = mc.attacks();
    if (!attacks.currentAttackRef->isPredictive) return defaultPosition;
    const Vector3 offset = mc.aimPoint() - mc.target().realPosition;
    return PredictPosition(mc.random(), mc.targetEntity(), offset, start, attacks.projectileSpeed(),
        attacks.predictionTimeSpreadMultiplier())
        .value_or(defaultPosition);
}

BallisticLaunchData CalculatePath(const BotAttacks& attacks, const BotAttackRef& attack, Vector3 from, Vector3 to) {
    const auto value = [&](AttackParams key) { return attacks.GetValue(attack, key); };
    return {from, to, value(AttackParams::minArcHeight), value(AttackParams::maxArcHeight),
        value(AttackParams::distanceToHeightCoef), value(AttackParams::projectileSpeed)};
}

bool IsLineOfFireBlocked(const MindContext& mc, Vector3 from, Vector3 to, float radius) {
    return bool(WeaponShootCast(mc.contexts.game,
        {.origin = from, .target = to, .radius = radius, .caster = mc.botEntity, .ignoreEnemies = true})
            .collider);
}

std::shared_ptr<ILaunchData> CalcBallisticLaunchData(
    const MindContext& mc, const BallisticLaunchData& planned, Vector3 start) {
    const BotAttacks& attacks = mc.attacks();
    Vector3 aim = GetTargetPosition(mc, start, planned.landingPos);
    aim += mc.random().GetInsideUnitCircle(attacks.projectileArcAccuracy());
    return std::make_shared<BallisticLaunchData>(CalculatePath(attacks, *attacks.currentAttackRef, start, aim));
}

std::shared_ptr<ILaunchData> CalcStraightLaunchData(const MindContext& mc, Vector3 start) {
    const BotAttacks& attacks = mc.attacks();
    const Vector3 direction = Normalize(GetTargetPosition(mc, start, mc.aimPoint()) - start);
    const Vector3 right = Cross(direction, {0, 1, 0}), up = Cross(right, direction);
    const float yaw = mc.random().GetRange(-attacks.projectileSpreadHorizontal(), attacks.projectileSpreadHorizontal());
    const float pitch = mc.random().GetRange(-attacks.projectileSpreadVertical(), attacks.projectileSpreadVertical());
    const auto data = std::make_shared<StraightLaunchData>(
        start, Quaternion::AngleAxis(yaw, up) * Quaternion::AngleAxis(pitch, right) * direction);
    data->homigOffset = attacks.attackHeightOffset();
    data->homingAngleSpeed = attacks.homingAngleSpeed();
    // A bot that has lost track of a dashing target fires without homing.
    if (SqrDistance(mc.target().attackSensorPosition, mc.target().realPosition) < 1e-10f)
        data->targetCharacterId = mc.target().targetId;
    return data;
}

void LaunchMissile(const MindContext& mc, std::shared_ptr<ILaunchData> launchData) {
    const BotAttacks& attacks = mc.attacks();
    const auto* arc = dynamic_cast<const BallisticLaunchData*>(launchData.get());
    SpawnMissileEventComponent missile = MissileOf(mc.contexts.singleton.services().config, attacks);
    missile.launchData = launchData;
    missile.instigatorEntityCharacterId = mc.id();
    missile.missileSpeedCurve = ReadOptionalConfig<Curve>(attacks.currentAttackRef->missileSpeedCurveAsset);
    if (arc) missile.lifeTime = std::max(missile.lifeTime, arc->arrivalTime);
    SpawnMissileEntity(mc.contexts, missile);
    VfxEntityFactory(mc.contexts.vfx)
        .Play(attacks.currentAttackRef->muzzleFX, launchData->LaunchPos(), nullptr, launchData->Direction());
    if (arc && attacks.telegraph())
        CreateEvent<CreateTelegraphZoneCircleEventComponent>(
            mc.contexts.events, CreateTelegraphZoneCircleEventComponent{.zoneRef = attacks.telegraph(),
                                    .characterId = mc.id(),
                                    .radius = GetMarkRadius(missile),
                                    .duration = arc->arrivalTime,
                                    .position = arc->landingPos - attacks.attackHeightOffset()});
}

} // namespace Gameplay::AI
