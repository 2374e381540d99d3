#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/Characters.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Records/Weapons.h"

namespace Gameplay::ECS::Systems {

namespace {

// Changes the player's stocks, even if another character has the buff.
struct AmmoMaxAmountChangeBuffSystem final : ReversibleBuffSystem<AmmoMaxAmountChangeBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const AmmoMaxAmountChangeBuffComponent& buff, int32_t sign) override {
        for (const GameEntity player : _players)
            for (AmmoState& stock : player.Get<AmmoStatesComponent>().ammoStates)
                stock.maxAmount +=
                    sign * ToIntegerLimited<int32_t>(RoundToEven(buff.maxAmountCoef * stock.ammoRef->maxAmount));
    }

private:
    const GameGroup _players = _contexts.game.GetGroup<AllOf<ActiveCharacterComponent, AmmoStatesComponent>>();
};
const MatchSystem<AmmoMaxAmountChangeBuffSystem> ammoMaxAmountChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
