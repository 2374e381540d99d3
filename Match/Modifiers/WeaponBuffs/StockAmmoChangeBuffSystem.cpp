#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"

namespace Gameplay::ECS::Systems {

namespace {

// When a room begins, the stock may hold more than the maximum, which other buffs raise later in the pass.
struct StockAmmoChangeBuffSystem final : BuffSystem<StockAmmoChangeBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const StockAmmoChangeBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner.Has<AmmoStatesComponent>()) return;
        for (AmmoState& stock : owner.Get<AmmoStatesComponent>().ammoStates)
            if (stock.amount && buff.ammoRefs.Contains(stock.ammoRef))
                stock.amount =
                    ToIntegerLimited<int32_t>(std::clamp(*stock.amount + std::ceil(stock.maxAmount * buff.ammoCoef),
                        0.f, float(std::max(stock.maxAmount, *stock.amount))));
    }
};
const MatchSystem<StockAmmoChangeBuffSystem> stockAmmoChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
