#include "Combat/Buffs/BuffSystem.h"
#include "Core/Characters.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"

namespace Gameplay::ECS::Systems {

namespace {

// The buff of a weapon powers up that one, and any other buff the weapon in hand.
struct WeaponPowerUpBuffSystem final : BuffSystem<WeaponPowerUpBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const WeaponPowerUpBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner.Has<WeaponSlotsComponent>()) return;
        const GameEntity weapon =
            entity.Has<MasterEntityDataComponent>()
                ? _contexts.game.Find<EntityIdComponent>(entity.Get<MasterEntityDataComponent>().masterEntityId)
                : GetCurrentWeapon(_contexts.game, owner);
        if (weapon && !weapon.Has<WeaponPowerUpComponent>())
            weapon.Add<WeaponPowerUpComponent>(
                buff.killAmountRequired, buff.killAmountRequired, 0, buff.poweredShotsAmountMax);
    }
};
const MatchSystem<WeaponPowerUpBuffSystem> weaponPowerUpBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
