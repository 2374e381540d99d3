#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IFirstPersonView.h"

namespace Gameplay::ECS::Systems {

namespace {

// Passes the numbers of the weapon in hand to the indicators on its model.
class WeaponParametersSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _players) {
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            if (!weapon) continue;
            IFirstPersonView& view = *character.Get<FirstPersonViewComponent>().firstPersonView;
            view.paused(_contexts.singleton.uniqueEntity().Has<PausedComponent>());
            if (WeaponIndicators* indicators = view.weaponIndicators()) Show(weapon, *indicators);
        }
    }

private:
    void Show(GameEntity weapon, WeaponIndicators& indicators) const {
        indicators.shotDelayProgress =
            weapon.Has<ShootDelayProgressComponent>() ? weapon.Get<ShootDelayProgressComponent>().delayProgress : 0;
        indicators.shotInterval = weapon.Get<WeaponShotIntervalComponent>().value;
        indicators.ammoCount = weapon.Get<WeaponAmmoComponent>().ammo;
        indicators.clipSize = weapon.Get<WeaponAmmoComponent>().clipSize;
        indicators.elementalEffectStrength = weapon.Get<WeaponElementalEffectStrengthComponent>().current;
        if (weapon.Has<WeaponPowerUpComponent>()) {
            indicators.killAmountLeft = weapon.Get<WeaponPowerUpComponent>().killAmountLeft;
            indicators.poweredShotsAmountLeft = weapon.Get<WeaponPowerUpComponent>().poweredShotsAmountLeft;
        }
        for (const auto& active : weapon.Get<ActiveWeaponModifiersComponent>().weaponModifierEntityDatas) {
            const ModifiersEntity modifier = _contexts.modifiers.Find<EntityIdComponent>(active.modifierEntityId);
            if (!modifier.Has<TriggerProgressComponent>()) continue;
            indicators.exoticChargeProgress = modifier.Get<TriggerProgressComponent>().progress;
            break;
        }
    }

    const GameGroup _players =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CommandInputComponent, FirstPersonViewComponent>,
            NoneOf<DeadComponent>>();
};
const MatchSystem<WeaponParametersSystem> weaponParametersSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
