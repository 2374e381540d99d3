#include "Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct InvisKatanaDamageBuffSystem final : KatanaStartBuffSystem<InvisKatanaDamageBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity character, KatanaSkillComponent& skill) override {
        if (character.Has<InvisibleComponent>())
            skill.damageCoef = 1 + Sum(&InvisKatanaDamageBuffComponent::damageCoef);
    }
};
const MatchSystem<InvisKatanaDamageBuffSystem> invisKatanaDamageBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
