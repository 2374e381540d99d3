#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Singleton.h"

namespace Gameplay::ECS::Systems {

namespace {

struct DropCountChangeBuffSystem final : ReversibleBuffSystem<DropCountChangeBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const DropCountChangeBuffComponent& buff, int32_t sign) override {
        auto& changers = _contexts.singleton.uniqueEntity().Get<DropTriggerWeightChangersComponent>().changers;
        Decimal& weight = changers.GetOrAdd(buff.dropTriggerTag);
        weight = weight + Decimal(sign * buff.dropTriggerWeightCoef);
    }
};
const MatchSystem<DropCountChangeBuffSystem> dropCountChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
