/*
 * Replaces the attack of a flamethrower skill with the override of a buff; as overrides can't be
 * summed, FirstBuff alone decides.
 */
#include "Match/Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct FlamethrowerAttackBuffSystem final : FlamethrowerStartBuffSystem<FlamethrowerAttackBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity, FlamethrowerSkillComponent& skill) override {
        skill.attackRef = FirstBuff().attackRefOverride;
    }
};
const MatchSystem<FlamethrowerAttackBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
