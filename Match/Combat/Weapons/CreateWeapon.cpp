#include "Combat/Weapons/CreateWeapon.h"

#include "Combat/Buffs/Modifiers.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ServiceLocator.h"

namespace Gameplay {

GameEntity CreateWeaponEntity(Contexts& contexts, std::shared_ptr<WeaponConfiguration> config, GameEntity character,
    int32_t ammo, int32_t clipSize, bool isJustReceived) {
    const GameEntity weapon = contexts.game.CreateEntity();
    const EntityId id = weapon.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create()).id;
    weapon.Set<WeaponComponent>(true);
    weapon.Set<WeaponJustReceivedComponent>(isJustReceived);
    weapon.Add<WeaponConfigComponent>(config);
    weapon.Add<LastShotTimeComponent>(std::numeric_limits<float>::lowest());
    weapon.Add<WeaponShotIntervalComponent>(config->ShotIntervalSeconds());
    const int32_t fullClip = config->clipSize();
    weapon.Add<WeaponAmmoComponent>(ammo < 0 ? fullClip : ammo, clipSize < 0 ? fullClip : clipSize, fullClip);

    if (config->weaponRef->hasShootDelay) weapon.Add<ShootDelayProgressComponent>();
    if (config->rateOfFireCurve) weapon.Add<WeaponRateOfFireChangeComponent>();
    const float aimDelay = config->GetValue(WeaponStats::aimShotDelay);
    weapon.Add<ShotDelayDataComponent>(
        aimDelay, aimDelay != 0 ? config->GetValue(WeaponStats::aimShotResetDelay)
                                : contexts.singleton.services().gameplayCommonRef->defaultResetDelay);
    const WeaponAssetsRef& assets = config->assets();
    weapon.Add<WeaponElementalEffectStrengthComponent>(
        0.f, assets.effectIncreasePerShot, assets.effectDecreasePerSecond);

    weapon.Add<ActiveWeaponModifiersComponent>();
    CreateWeaponModifiers(contexts, weapon, character, true);
    CreateEvent<WeaponCreatedEventComponent>(contexts.events, id);
    return weapon;
}

} // namespace Gameplay
