#include "Core/Configurations/WeaponConfiguration.h"

#include "Core/Configurations/ReadConfig.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/SingletonContext.h"
#include "Records/Armory.h"
#include "Records/Modifiers.h"
#include "Types/Numbers.h"

namespace Gameplay::Weapon {

WeaponConfiguration::WeaponConfiguration(Ref<WeaponRef> weapon, const List<Ref<WeaponPerkRef>>& perks)
    : weaponRef(weapon), weaponId(weapon->id) {
    if (!weapon->weaponSkinRef) return;
    const auto add = [&](const List<Ref<ModifierRef>>& modifiers, bool isPassive) {
        // The rounds of a larger magazine stay in it while the weapon is put away.
        for (const Ref<ModifierRef> modifier : modifiers)
            weaponModifiers.Emplace(modifier, isPassive || modifier->buffType == BuffType::ClipSizeChange);
    };
    for (const Ref<WeaponPerkRef> perk : perks == nullptr ? weapon->weaponSkinRef->weaponPerkRefs : perks) {
        add(perk->modifiers, false);
        add(perk->passiveModifiers, true);
    }
    add(weapon->additionalActiveModifiers, false);
    add(weapon->additionalPassiveModifiers, true);
}

float WeaponConfiguration::GetValue(WeaponStats stat) const {
    const double* value = weaponRef->baseStatsRef ? weaponRef->baseStatsRef->stats.Find(stat) : nullptr;
    return value ? *value : 0;
}

bool WeaponConfiguration::HasValue(WeaponStats stat) const {
    return weaponRef->baseStatsRef && weaponRef->baseStatsRef->stats.Contains(stat);
}

float WeaponConfiguration::GetOverridedValue(WeaponStats stat) const {
    return GetValue(stat) * (stat == WeaponStats::power ? powerMultiplier : 1);
}

int32_t WeaponConfiguration::clipSize() const {
    return std::max(0, ToIntegerLimited<int32_t>(GetValue(WeaponStats::clipSize)));
}

int32_t WeaponConfiguration::pelletsPerShot() const {
    if (weaponRef->weaponType != WeaponTypes::Shotgun) return 1;
    return std::max(1, ToIntegerLimited<int32_t>(GetValue(WeaponStats::shotgunPelletsCount)));
}

float WeaponConfiguration::ShotIntervalSeconds() const {
    const float shotsPerMinute = GetValue(WeaponStats::rateOfFire);
    return shotsPerMinute > 0 ? 60 / shotsPerMinute : std::numeric_limits<float>::infinity();
}

float WeaponConfiguration::GetFireSpeed(float currentShotIntervalSeconds) const {
    const float burstCount = std::trunc(GetValue(WeaponStats::burstCount));
    const float seconds =
        burstCount < 2 ? currentShotIntervalSeconds : GetValue(WeaponStats::burstIntervalSeconds) / (burstCount - 1);
    return seconds > 0 ? fireAnimationDuration / seconds : 1;
}

float WeaponConfiguration::charMoveSpeedMultiplier() const {
    const float multiplier = GetValue(WeaponStats::charMoveSpeedMultiplier);
    return multiplier != 0 ? multiplier : 1;
}

float WeaponConfiguration::charShootMoveSpeedMultiplier() const {
    const float multiplier = GetValue(WeaponStats::charShootMoveSpeedMultiplier);
    return multiplier != 0 ? multiplier : charMoveSpeedMultiplier();
}

float WeaponConfiguration::projectileRadius() const {
    return assets().weaponProjectilePropertiesRef ? assets().weaponProjectilePropertiesRef->radius : 0;
}

const WeaponAssetsRef& WeaponConfiguration::assets() const {
    static const WeaponAssetsRef none;
    return weaponRef->assetsRef ? *weaponRef->assetsRef : none;
}

static void TakeAnimationTimes(WeaponConfiguration& config, const WeaponAnimationStats& times) {
    config.reloadInTime = times.reloadInTime;
    config.reloadOutTime = times.reloadOutTime;
    config.baseReloadTime = times.reloadTime;
    config.baseReloadQuickTime = times.reloadQuickTime;
    config.switchingHideAnimationDuration = times.switchingHideDuration;
    config.switchingShowAnimationDuration = times.switchingShowDuration;
    config.fireAnimationDuration = times.fireDuration;
    config.useMinPlaybackSpeedFire = times.useMinPlaybackSpeedFire;
    config.minPlaybackSpeedFire = times.minPlaybackSpeedFire;
}

} // namespace Gameplay::Weapon

namespace Gameplay {

std::shared_ptr<WeaponConfiguration> CreateWeaponConfiguration(SingletonContext& singleton, Ref<WeaponRef> weapon) {
    const auto* equipped = singleton.runData().weaponGameplayDataSet().Find(weapon->weaponSkinRef);
    const auto config = equipped ? std::make_shared<WeaponConfiguration>(weapon, equipped->perks)
                                 : std::make_shared<WeaponConfiguration>(weapon);
    config->powerMultiplier = singleton.options().equipmentData.outfitSummary.damageMultiplier();

    const WeaponAssetsRef& assets = config->assets();
    if (const auto times = ReadOptionalConfig<Weapon::WeaponAnimationStats>(assets.animationStatsPath))
        TakeAnimationTimes(*config, *times);
    config->weaponRecoilStats = ReadOptionalConfig<Weapon::WeaponRecoilStats>(assets.recoilStatsPath);
    if (assets.weaponProjectilePropertiesRef) {
        config->projectileSpeedCurve = ReadOptionalConfig<Curve>(weapon->projectileSpeedCurvePath);
        config->projectileDamageCurve = ReadOptionalConfig<Curve>(weapon->projectileDamageCurvePath);
    }
    config->rateOfFireCurve = ReadOptionalConfig<Curve>(weapon->rateOfFireCurvePath);
    if (config->rateOfFireCurve) {
        config->rateOfFireProgressTimeSec = weapon->rateOfFireProgressTimeSec;
        config->rateOfFireRestoreTimeSec = weapon->rateOfFireRestoreTimeSec;
    }
    return config;
}

} // namespace Gameplay
