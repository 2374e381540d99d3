#include "Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct SingleTargetKatanaDamageBuffSystem final : KatanaStartBuffSystem<SingleTargetKatanaDamageBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity, KatanaSkillComponent& skill) override {
        skill.singleTargetDamageCoef *= 1 + Sum(&SingleTargetKatanaDamageBuffComponent::damageCoef);
    }
};
const MatchSystem<SingleTargetKatanaDamageBuffSystem> singleTargetKatanaDamageBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
