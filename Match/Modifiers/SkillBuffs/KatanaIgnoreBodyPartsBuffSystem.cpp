#include "Modifiers/SkillStartBuffSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct KatanaIgnoreBodyPartsBuffSystem final : KatanaStartBuffSystem<KatanaIgnoreBodyPartsBuffComponent> {
    using SkillStartBuffSystem::SkillStartBuffSystem;

    void Change(GameEntity, KatanaSkillComponent& skill) override {
        for (const ModifiersEntity buff : _buffs)
            for (const CharacterBodyPartType part : buff.Get<KatanaIgnoreBodyPartsBuffComponent>().ignoredBodyParts)
                skill.ignoredBodyParts.Add(part);
    }
};
const MatchSystem<KatanaIgnoreBodyPartsBuffSystem> katanaIgnoreBodyPartsBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
