#include "Combat/Buffs/BuffSystem.h"
#include "Core/Characters.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/RunData/CountNames.h"
#include "Core/RunData/RunDataManager.h"
#include "Types/Numbers.h"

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
        if (!weapon || weapon.Has<WeaponPowerUpComponent>()) return;
        const WeaponRef& record = *weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef;
        const auto earlier = [&](const String& name, int32_t otherwise) {
            return ToIntegerLimited<int32_t>(_contexts.singleton.runData().GetModifierData(name, otherwise));
        };
        weapon.Add<WeaponPowerUpComponent>(earlier(CountNames::KillsToPowerUp(record), buff.killAmountRequired),
            buff.killAmountRequired, earlier(CountNames::PoweredShots(record), 0), buff.poweredShotsAmountMax);
    }
};
const MatchSystem<WeaponPowerUpBuffSystem> weaponPowerUpBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
