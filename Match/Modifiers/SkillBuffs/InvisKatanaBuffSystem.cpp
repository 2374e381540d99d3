#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"
#include "Records/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

// Some skills don't end the invisibility that starts now.
struct InvisKatanaBuffSystem final : ReactiveSystem<GameContext> {
    explicit InvisKatanaBuffSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<InvisibilitySkillComponent>>().Added()}),
          _buffs(contexts.modifiers.GetGroup<AllOf<InvisKatanaBuffComponent>>()) {}

    bool Filter(GameEntity character) override {
        return character.Has<InvisibilitySkillComponent>() && !character.Get<InvisibilitySkillComponent>().initComplete;
    }
    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters) {
            auto& allowed = character.Get<InvisibilitySkillComponent>().allowedSkills;
            for (const ModifiersEntity buff : _buffs)
                for (const Ref<SkillRef> skill : buff.Get<InvisKatanaBuffComponent>().allowedSkills)
                    if (!allowed.Contains(skill->id)) allowed.Add(skill->id);
        }
    }

private:
    const ModifiersGroup _buffs;
};
const MatchSystem<InvisKatanaBuffSystem> invisKatanaBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
