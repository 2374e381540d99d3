#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"

namespace Gameplay::ECS::Systems {

namespace {

struct StockAmmoOverrideBuffSystem final : BuffSystem<StockAmmoOverrideBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const StockAmmoOverrideBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner.Has<AmmoStatesComponent>()) return;
        for (AmmoState& stock : owner.Get<AmmoStatesComponent>().ammoStates)
            if (buff.ammoRefs.Contains(stock.ammoRef)) {
                stock.amount = buff.ammoAmount;
                if (stock.amount) stock.amount = std::clamp(*stock.amount, 0, stock.maxAmount);
            }
    }
};
const MatchSystem<StockAmmoOverrideBuffSystem> stockAmmoOverrideBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
