#include "Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct FlamethrowerFlameBallSpawnIntervalBuffSystem final
    : FlamethrowerStartBuffSystem<FlamethrowerFlameBallSpawnIntervalBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity, FlamethrowerSkillComponent& skill) override {
        skill.flameBallSpawnInterval += Sum(&FlamethrowerFlameBallSpawnIntervalBuffComponent::spawnIntervalDelta);
    }
};
const MatchSystem<FlamethrowerFlameBallSpawnIntervalBuffSystem> flamethrowerFlameBallSpawnIntervalBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
