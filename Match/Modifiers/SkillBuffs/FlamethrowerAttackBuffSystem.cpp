#include "Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct FlamethrowerAttackBuffSystem final : FlamethrowerStartBuffSystem<FlamethrowerAttackBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity, FlamethrowerSkillComponent& skill) override {
        if (const auto attack = FirstBuff().attackRefOverride) skill.attackRef = attack;
    }
};
const MatchSystem<FlamethrowerAttackBuffSystem> flamethrowerAttackBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
