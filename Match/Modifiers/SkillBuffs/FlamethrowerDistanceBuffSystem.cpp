#include "Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct FlamethrowerDistanceBuffSystem final : FlamethrowerStartBuffSystem<FlamethrowerDistanceBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity, FlamethrowerSkillComponent& skill) override {
        skill.flameBallMaxRange += Sum(&FlamethrowerDistanceBuffComponent::distanceDelta);
    }
};
const MatchSystem<FlamethrowerDistanceBuffSystem> flamethrowerDistanceBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
