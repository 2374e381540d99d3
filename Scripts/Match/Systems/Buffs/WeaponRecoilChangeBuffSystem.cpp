/*
 * Adds the buff's coefficient, times the sign, to the recoil multiplier that all such buffs share.
 */
#include "Match/Components/Singleton.h"
#include "Match/Components/WeaponBuffs.h"
#include "Match/Modifiers/BuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct WeaponRecoilChangeBuffSystem final : ReversibleBuffSystem<WeaponRecoilChangeBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const WeaponRecoilChangeBuffComponent& buff, int32_t sign) override {
        // A negative coefficient lowers the multiplier: from 1, -0.2 gives 0.8, and reversing it
        // adds the 0.2 back.
        _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().recoilMultiplier +=
            sign * buff.recoilDecreaseCoef;
    }
};
const MatchSystem<WeaponRecoilChangeBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
