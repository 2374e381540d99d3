#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/WeaponBuffs.h"

namespace Gameplay::ECS::Systems {

namespace {

struct WeaponRecoilChangeBuffSystem final : ReversibleBuffSystem<WeaponRecoilChangeBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const WeaponRecoilChangeBuffComponent& buff, int32_t sign) override {
        _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().recoilMultiplier +=
            sign * buff.recoilDecreaseCoef;
    }
};
const MatchSystem<WeaponRecoilChangeBuffSystem> weaponRecoilChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
