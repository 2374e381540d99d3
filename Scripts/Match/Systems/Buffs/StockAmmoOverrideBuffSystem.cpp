/*
 * When the buff begins, sets the owner's stock of the listed ammo to a fixed amount; other ammo is
 * untouched.
 */
#include "Match/Components/WeaponBuffs.h"
#include "Match/Components/Weapons.h"
#include "Match/Modifiers/BuffSystem.h"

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
                // An empty amount has no number to limit and stays empty. Otherwise, with a
                // maxAmount of 30, 50 becomes 30 and -5 becomes 0. maxAmount must not be negative,
                // as std::clamp requires ordered bounds.
                if (stock.amount) stock.amount = std::clamp(*stock.amount, 0, stock.maxAmount);
            }
    }
};
const MatchSystem<StockAmmoOverrideBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
