#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/SkillBuffs.h"
#include "Modifiers/VfxScale.h"

namespace Gameplay::ECS::Systems {

namespace {

struct DamageZoneVfxScaleBuffSystem final : ReversibleBuffSystem<DamageZoneVfxScaleBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const DamageZoneVfxScaleBuffComponent& buff, int32_t sign) override {
        for (const GameEntity zone : _zones)
            if (buff.damageZoneRefs.Contains(zone.Get<DamageZoneComponent>().damageZoneRef))
                ChangeVfxScale(zone, sign * buff.scaleSize);
    }

private:
    const GameGroup _zones = _contexts.game.GetGroup<AllOf<DamageZoneComponent>>();
};
const MatchSystem<DamageZoneVfxScaleBuffSystem> damageZoneVfxScaleBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
