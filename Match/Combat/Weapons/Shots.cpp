#include "Combat/Weapons/Shots.h"

#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Types/Quaternion.h"

namespace Gameplay {

namespace {

constexpr Vector3 Up = {0, 1, 0};

Vector3 GetSpreadedDirection(IRandomHelper& random, Vector3 direction, float angle) {
    const Quaternion tilt = Quaternion::AngleAxis(random.GetRange(0.f, angle), Normalize(Cross(Up, direction)));
    return Quaternion::AngleAxis(random.GetRange(0.f, 360.f), direction) * (tilt * direction);
}

// Pellets fall evenly into an ellipse.
Vector3 GetShotgunSpreadedDirection(IRandomHelper& random, Vector3 direction, const WeaponConfiguration& weapon) {
    const auto width = [&](WeaponStats angle) {
        return std::tan(weapon.GetValue(angle) * std::numbers::pi_v<float> / 180);
    };
    const float angle = random.GetRange(0.f, 2 * std::numbers::pi_v<float>), radius = std::sqrt(random.Value());
    const Vector3 right = Normalize(Cross(Up, direction)), up = Normalize(Cross(direction, right));
    return direction + right * (std::cos(angle) * radius * width(WeaponStats::shotgunDamageZoneAngleX)) +
           up * (std::sin(angle) * radius * width(WeaponStats::shotgunDamageZoneAngleY));
}

} // namespace

void PerformSpreadedShoot(IRandomHelper& random, EventsContext& events, const WeaponShotData& shot, int32_t shotIndex,
    float spreadAngle, int32_t ammoToConsume) {
    const WeaponRef& weapon = *shot.weaponConfig->weaponRef;
    auto copy = std::make_shared<WeaponShotData>(shot);
    copy->ammoToConsume = ammoToConsume;
    Vector3 direction = GetSpreadedDirection(random, shot.aimDirection, spreadAngle);
    if (weapon.weaponType == WeaponTypes::Shotgun)
        direction = GetShotgunSpreadedDirection(random, direction, *shot.weaponConfig);
    copy->shootRay = {shot.aimPosition, Normalize(direction)};
    if (shotIndex > 0 && shot.isProjectile && weapon.assetsRef && weapon.assetsRef->weaponProjectilePropertiesRef)
        copy->shootRay.origin.y +=
            (shotIndex % 2 ? -0.5f : 0.5f) * weapon.assetsRef->weaponProjectilePropertiesRef->radius;
    CreateWeaponShotEventEntity(events, std::move(copy));
}

} // namespace Gameplay
