#include "Combat/Skills/StartAndEndSkillSystem.h"
#include "Core/Components/Characters.h"
#include "Core/MatchState.h"

namespace Gameplay::ECS::Systems {

namespace {

class StartAndEndDashSkillSystem final : public StartAndEndSkillSystem<DashSkillRef> {
public:
    using StartAndEndSkillSystem::StartAndEndSkillSystem;

private:
    void Start(GameEntity character, Ref<DashSkillRef> record) override {
        CreateEvent<StartEndDashEventComponent>(
            _contexts.events, character.Get<EntityIdComponent>().id, true, record->activityDuration);
    }
    bool IsRunning(GameEntity character, SkillComponent& skill) override {
        skill.isExclusiveActivation = false;
        return character.Has<DashComponent>();
    }
};
const MatchSystem<StartAndEndDashSkillSystem> startAndEndDashSkillSystem;

// A character who can't walk, as his speed is zero, can't dash either. One who merely stands can.
class CheckDashSkillAvailabilitySystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity entity : _skills) {
            const auto& skill = entity.Get<SkillComponent>();
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(skill.entityCharacterId);
            if (!character || !skill.skillRef.As<DashSkillRef>()) continue;
            entity.Set<SkillUnavailableComponent>(character.Has<CharacterMoveSpeedComponent>() &&
                                                  character.Get<CharacterMoveSpeedComponent>().currentMoveSpeed == 0);
        }
    }

private:
    const GameGroup _skills = _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
};
const MatchSystem<CheckDashSkillAvailabilitySystem> checkDashSkillAvailabilitySystem;

// Counts each dash down, and requests its end once.
class UpdateDashSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _dashing) {
            auto& dash = character.Get<DashComponent>();
            if (dash.timeLeft <= 0) continue;
            dash.timeLeft -= GetPassDeltaTime(_contexts.events);
            if (dash.timeLeft <= 0)
                CreateEvent<StartEndDashEventComponent>(
                    _contexts.events, character.Get<EntityIdComponent>().id, false, dash.dashDuration);
        }
    }

private:
    const GameGroup _dashing = _contexts.game.GetGroup<AllOf<CharacterComponent, DashComponent, EntityIdComponent>>();
};
const MatchSystem<UpdateDashSystem> updateDashSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
