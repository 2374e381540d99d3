#pragma once
#include "Combat/Skills/Skills.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Skills.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Records/Skills.h"

namespace Gameplay {

// Starts the skills of one kind when their event comes, and ends them when their behaviour is over. No skill ends in a
// pass in which any skill starts.
template<std::derived_from<SkillRef> Record> class StartAndEndSkillSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const EventsEntity event : _starts) {
            const auto& [characterId, record] = event.Get<StartSkillEventComponent>();
            const Ref<Record> typed = record.template As<Record>();
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(characterId);
            if (!typed || !character) continue;
            if (const GameEntity skill = FindSkill(_contexts.game, record); skill.Has<SkillProgressionComponent>())
                skill.Get<SkillProgressionComponent>().activityTimePassed = 0;
            Start(character, typed);
        }
        if (!_starts.IsEmpty()) return;
        for (const GameEntity entity : _skills) {
            SkillComponent& skill = entity.Get<SkillComponent>();
            if (!skill.isHandling || !skill.skillRef.As<Record>()) continue;
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(skill.entityCharacterId);
            if (character && IsRunning(character, skill)) continue;
            skill.isHandling = skill.isExclusiveActivation = false;
            CreateEvent<EndSkillEventComponent>(_contexts.events, skill.entityCharacterId, skill.skillRef);
            if (character) End(character);
        }
    }

protected:
    virtual void Start(GameEntity character, Ref<Record> record) = 0;
    // Called in each pass while the skill acts. It may update the skill's isExclusiveActivation.
    virtual bool IsRunning(GameEntity character, SkillComponent& skill) = 0;
    virtual void End(GameEntity /*character*/) {}

private:
    const EventsGroup _starts = _contexts.events.GetGroup<AllOf<StartSkillEventComponent>>();
    const GameGroup _skills = _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
};

} // namespace Gameplay
