#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"

namespace Gameplay::ECS::Systems {

namespace {

class StockAmmoChangeBuffSystem final : public BuffSystem<StockAmmoChangeBuffComponent> {
public:
    using BuffSystem::BuffSystem;

    // Waits for buffs that raise the maximum later in this pass, as when a room begins.
    void Execute() override {
        if (!_raises.Any([](ModifiersEntity raise) { return raise.Get<BuffComponent>().justAdded; }))
            BuffSystem::Execute();
    }

private:
    void Begin(ModifiersEntity entity, const StockAmmoChangeBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner.Has<AmmoStatesComponent>()) return;
        for (AmmoState& stock : owner.Get<AmmoStatesComponent>().ammoStates)
            if (stock.amount && buff.ammoRefs.Contains(stock.ammoRef))
                stock.amount = ToIntegerLimited<int32_t>(std::clamp(
                    *stock.amount + std::ceil(stock.maxAmount * buff.ammoCoef), 0.f, float(stock.maxAmount)));
    }

    const ModifiersGroup _raises =
        _contexts.modifiers.GetGroup<AllOf<AmmoMaxAmountChangeBuffComponent, BuffComponent>>();
};
const MatchSystem<StockAmmoChangeBuffSystem> stockAmmoChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
