#include "Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct FlamethrowerEotBuffSystem final : FlamethrowerStartBuffSystem<FlamethrowerEotBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity, FlamethrowerSkillComponent& skill) override {
        skill.effectOverTimeRefs = FirstBuff().effectOverTimeRefOverrides.Clone();
    }
};
const MatchSystem<FlamethrowerEotBuffSystem> flamethrowerEotBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
