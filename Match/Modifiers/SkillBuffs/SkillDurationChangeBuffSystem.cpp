#include "Combat/Buffs/Filters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"
#include "Records/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

// Sets how long the skills that start now work.
struct SkillDurationChangeBuffSystem final : ReactiveSystem<EventsContext> {
    explicit SkillDurationChangeBuffSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<StartSkillEventComponent>>().Added()}),
          _buffs(contexts.modifiers.GetGroup<AllOf<SkillDurationChangeBuffComponent>>()),
          _skills(contexts.game.GetGroup<AllOf<SkillProgressionComponent>>()) {}

    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            const Ref<SkillRef> started = event.Get<StartSkillEventComponent>().skillRef;
            for (const GameEntity skill : _skills) {
                auto& progression = skill.Get<SkillProgressionComponent>();
                if (progression.skillRef == started)
                    progression.activityDuration = started->activityDuration + SecondsFor(started);
            }
        }
    }

private:
    float SecondsFor(Ref<SkillRef> skill) const {
        float seconds = 0;
        for (const ModifiersEntity entity : _buffs) {
            const auto& buff = entity.Get<SkillDurationChangeBuffComponent>();
            if (IsEntityFit(buff.skillRefs, skill)) seconds += buff.skillAddSeconds;
        }
        return seconds;
    }

    const ModifiersGroup _buffs;
    const GameGroup _skills;
};
const MatchSystem<SkillDurationChangeBuffSystem> skillDurationChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
