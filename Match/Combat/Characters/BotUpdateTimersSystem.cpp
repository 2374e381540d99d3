#include "Combat/Characters/BotTimers.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Takes the timer components whose countdowns are over off the bots.
class BotUpdateTimersSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        Expire<BotShootDelayTimer>();
        Expire<BotAttackTimer>();
        Expire<BotCooldownTimer>();
        Expire<BotEnrangedTimer>();
        Expire<BotJumpCooldownTimer>();
        Expire<BotInvulnerabilityTimer>();
    }

private:
    template<class Timer> void Expire() {
        for (const GameEntity bot : _game.GetGroup<AllOf<Timer>>()) {
            const GameEntity timer = _game.Find<EntityIdComponent>(bot.Get<Timer>().timerId);
            // The countdown of a bot that is about to be deleted would outlive it.
            if (!timer.Has<TimerComponent>() || bot.Has<PlayDeathProgressComponent>() || bot.Has<ToDeleteComponent>())
                RemoveBotTimer<Timer>(_game, bot);
        }
    }

    GameContext& _game = _contexts.game;
};
const MatchSystem<BotUpdateTimersSystem> botUpdateTimersSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
