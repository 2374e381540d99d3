/*
 * Adds the buff's countDelta, times the sign, to the shared abilitiesToReturn.
 */
#include "Match/Components/CharacterBuffs.h"
#include "Match/Components/Singleton.h"
#include "Match/Modifiers/BuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct AbilitiesCountBuffSystem final : ReversibleBuffSystem<AbilitiesCountBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const AbilitiesCountBuffComponent& buff, int32_t sign) override {
        // Added rather than assigned, so buffs stack: from 0, deltas of 1 and 2 give 3, and
        // reversing the first leaves 2.
        _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().abilitiesToReturn += sign * buff.countDelta;
    }
};
const MatchSystem<AbilitiesCountBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
