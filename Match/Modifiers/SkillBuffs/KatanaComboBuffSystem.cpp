#include "Core/Characters.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

// One more strike, and the last one is stronger.
struct KatanaComboBuffSystem final : ReactiveSystem<GameContext> {
    explicit KatanaComboBuffSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<KatanaSkillComponent, KatanaSkillStateComponent>>().Added()}),
          _sfx(contexts.sfx), _buffs(contexts.modifiers.GetGroup<AllOf<KatanaComboBuffComponent>>()),
          _skills(contexts.game.GetGroup<AllOf<SkillProgressionComponent>>()) {}

    bool Filter(GameEntity character) override {
        return !_buffs.IsEmpty() && character.Has<KatanaSkillComponent>() && character.Has<KatanaSkillStateComponent>();
    }
    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters) {
            auto& katana = character.Get<KatanaSkillComponent>();
            const KatanaState state = character.Get<KatanaSkillStateComponent>().state;
            if (state == KatanaState::Init) {
                katana.strikesLeft++;
                for (const GameEntity skill : _skills)
                    if (skill.Get<SkillProgressionComponent>().skillRef == katana.skillRef)
                        skill.Get<SkillProgressionComponent>().activityDuration +=
                            katana.beforeHitDuration + katana.afterHitDuration;
            } else if (state == KatanaState::BeforeHit && katana.strikesLeft == 0) {
                katana.damageCoef *= (*_buffs.begin()).Get<KatanaComboBuffComponent>().damageCoef;
                CreatePlaySfx(_sfx, katana.skillRef->activationSfx.id, GetPosition(character));
            }
        }
    }

private:
    SfxContext& _sfx;
    const ModifiersGroup _buffs;
    const GameGroup _skills;
};
const MatchSystem<KatanaComboBuffSystem> katanaComboBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
