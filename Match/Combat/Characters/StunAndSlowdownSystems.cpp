#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"

// How stuns and slowdowns come to their end, and to their beginning when they had to wait.
namespace Gameplay::ECS::Systems {

namespace {

struct UpdateTimerSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity entity : _timers) {
            auto& timer = entity.Get<TimerComponent>();
            const GameEntity source = _contexts.game.Find<EntityIdComponent>(timer.sourceEntityCharacterId);
            const float speed = source.Has<SlowdownComponent>() ? source.Get<SlowdownComponent>().slowdownCoef : 1;
            timer.timeLeftSec -= _contexts.game.Get<TimeComponent>().deltaTime * speed;
            if (timer.timeLeftSec < 0) entity.Remove<TimerComponent>();
        }
    }

private:
    const GameGroup _timers = _contexts.game.GetGroup<AllOf<TimerComponent>>();
};
const MatchSystem<UpdateTimerSystem> updateTimerSystem;

// The state ends with its timer.
template<class State> struct TimedStateSystem : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const GameEntity character : _characters) {
            const GameEntity timer =
                _contexts.game.Find<EntityIdComponent>(character.template Get<State>().timerEntityId);
            if (timer.Has<TimerComponent>()) continue;
            if (timer) timer.Set<ToDeleteComponent>(true);
            character.template Remove<State>();
        }
    }

private:
    const GameGroup _characters = _contexts.game.template GetGroup<AllOf<State>>();
};
struct UpdateStunnedSystem final : TimedStateSystem<StunnedComponent> {
    using TimedStateSystem::TimedStateSystem;
};
const MatchSystem<UpdateStunnedSystem> updateStunnedSystem;
struct UpdateSlowdownSystem final : TimedStateSystem<SlowdownComponent> {
    using TimedStateSystem::TimedStateSystem;
};
const MatchSystem<UpdateSlowdownSystem> updateSlowdownSystem;

struct UpdateStunDelaySystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _waiting) {
            const auto [duration, visual] = character.Get<StunDelayComponent>();
            character.Remove<StunDelayComponent>();
            TryStunCharacter(_contexts, character, duration, visual);
        }
    }

private:
    const GameGroup _waiting =
        _contexts.game.GetGroup<AllOf<StunDelayComponent>, NoneOf<StunOrSlowdownDelayRequiredComponent>>();
};
const MatchSystem<UpdateStunDelaySystem> updateStunDelaySystem;

struct UpdateSlowdownDelaySystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _waiting) {
            const auto [duration, slowdownCoef, visual] = character.Get<SlowdownDelayComponent>();
            character.Remove<SlowdownDelayComponent>();
            TrySlowdownCharacter(_contexts, character, duration, slowdownCoef, visual);
        }
    }

private:
    const GameGroup _waiting =
        _contexts.game.GetGroup<AllOf<SlowdownDelayComponent>, NoneOf<StunOrSlowdownDelayRequiredComponent>>();
};
const MatchSystem<UpdateSlowdownDelaySystem> updateSlowdownDelaySystem;

} // namespace

} // namespace Gameplay::ECS::Systems
