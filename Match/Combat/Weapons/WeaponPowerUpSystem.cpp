#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Kills with a weapon charge it, and so many shots use the power up.
class WeaponPowerUpSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity weapon : _weapons) {
            const Ref<WeaponRef> record = weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef;
            auto& power = weapon.Get<WeaponPowerUpComponent>();
            if (!TakeShots(power, record)) CountKills(power, record);
        }
    }

private:
    // Whether the power has come to its end.
    bool TakeShots(WeaponPowerUpComponent& power, Ref<WeaponRef> record) const {
        for (const EventsEntity event : _shots) {
            const GameEntity weapon =
                _contexts.game.Find<EntityIdComponent>(event.Get<WeaponShotsCountComponent>().weaponId);
            if (power.killAmountLeft > 0 || power.poweredShotsAmountLeft < 1 || !weapon.Has<WeaponConfigComponent>() ||
                weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef != record)
                continue;
            if (--power.poweredShotsAmountLeft > 0) continue;
            power.killAmountLeft = power.killAmountRequired;
            return true;
        }
        return false;
    }
    void CountKills(WeaponPowerUpComponent& power, Ref<WeaponRef> record) const {
        for (const EventsEntity kill : _kills)
            if (power.killAmountLeft > 0 && kill.Get<KillEventComponent>().damageSourceRef == record &&
                --power.killAmountLeft == 0)
                power.poweredShotsAmountLeft = power.poweredShotsAmountMax;
    }

    const GameGroup _weapons = _contexts.game.GetGroup<AllOf<WeaponPowerUpComponent, WeaponConfigComponent>>();
    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponShotsCountComponent>, NoneOf<InactiveComponent>>();
    const EventsGroup _kills = _contexts.events.GetGroup<AllOf<KillEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<WeaponPowerUpSystem> weaponPowerUpSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
