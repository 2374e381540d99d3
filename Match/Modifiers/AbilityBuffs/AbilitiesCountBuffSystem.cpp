#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Singleton.h"

namespace Gameplay::ECS::Systems {

namespace {

struct AbilitiesCountBuffSystem final : ReversibleBuffSystem<AbilitiesCountBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const AbilitiesCountBuffComponent& buff, int32_t sign) override {
        _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().abilitiesToReturn += sign * buff.countDelta;
    }
};
const MatchSystem<AbilitiesCountBuffSystem> abilitiesCountBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
