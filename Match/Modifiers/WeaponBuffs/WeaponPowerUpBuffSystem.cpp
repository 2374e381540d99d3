#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"

namespace Gameplay::ECS::Systems {

namespace {

struct WeaponPowerUpBuffSystem final : BuffSystem<WeaponPowerUpBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const WeaponPowerUpBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner.Has<WeaponSlotsComponent>()) return;
        const auto& [currentSlot, slots] = owner.Get<WeaponSlotsComponent>();
        const GameEntity weapon = _contexts.game.Find<EntityIdComponent>(slots.at(static_cast<size_t>(currentSlot)));
        if (weapon && !weapon.Has<WeaponPowerUpComponent>())
            weapon.Add<WeaponPowerUpComponent>(
                buff.killAmountRequired, buff.killAmountRequired, 0, buff.poweredShotsAmountMax);
    }
};
const MatchSystem<WeaponPowerUpBuffSystem> weaponPowerUpBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
