#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Shots take their rounds from the clip.
struct WeaponAmmoConsumptionSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _shots) {
            const WeaponShotData& shot = *event.Get<WeaponShotDataComponent>().weaponShotData;
            const GameEntity weapon =
                GetCurrentWeapon(_contexts.game, _contexts.game.Find<EntityIdComponent>(shot.invokerId));
            if (!weapon.Has<WeaponAmmoComponent>()) continue;
            int32_t& ammo = weapon.Get<WeaponAmmoComponent>().ammo;
            const int32_t used = std::min(shot.ammoToConsume, ammo);
            ammo -= used;
            CreateEvent<AmmoUsedEventComponent>(
                _contexts.events, shot.invokerId, shot.weaponConfig->weaponRef->ammoRef, used);
        }
    }

private:
    const EventsGroup _shots =
        _contexts.events
            .GetGroup<AllOf<WeaponShotEventComponent, WeaponShotDataComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<WeaponAmmoConsumptionSystem> weaponAmmoConsumptionSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
