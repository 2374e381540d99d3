#include "Combat/Characters/BotTimers.h"

#include "Core/Components/Entities.h"

namespace Gameplay {

namespace {

template<class Timer> TimerComponent* FindCountdown(GameContext& game, GameEntity bot) {
    if (!bot.Has<Timer>()) return nullptr;
    const GameEntity timer = game.Find<EntityIdComponent>(bot.Get<Timer>().timerId);
    return FindComponent<TimerComponent>(timer);
}

template<class Timer> void SetBotTimer(GameContext& game, GameEntity bot, float seconds) {
    if (TimerComponent* running = FindCountdown<Timer>(game, bot)) {
        running->timeLeftSec = seconds;
        return;
    }
    RemoveBotTimer<Timer>(game, bot);
    const GameEntity timer = game.CreateEntity();
    const EntityId id = timer.Add<EntityIdComponent>(game.entityIdFactory->Create()).id;
    timer.Add<TimerComponent>(seconds, bot.Get<EntityIdComponent>().id);
    bot.Add<Timer>(id);
}

} // namespace

void AddBotShootDelayTimer(GameContext& game, GameEntity bot, float seconds) {
    const TimerComponent* running = FindCountdown<BotShootDelayTimer>(game, bot);
    if (!running || running->timeLeftSec < seconds) SetBotTimer<BotShootDelayTimer>(game, bot, seconds);
}

void AddBotAttackTimer(GameContext& game, GameEntity bot, float seconds) {
    if (!bot.Has<BotAttackTimer>() && bot.Has<WanderingStateComponent>())
        bot.Get<WanderingStateComponent>().attackStarted = true;
    SetBotTimer<BotAttackTimer>(game, bot, seconds);
}

void AddBotCooldownTimer(GameContext& game, GameEntity bot, float seconds) {
    SetBotTimer<BotCooldownTimer>(game, bot, seconds);
}

void AddBotJumpCooldownTimer(GameContext& game, GameEntity bot, float seconds) {
    SetBotTimer<BotJumpCooldownTimer>(game, bot, seconds);
}

void AddBotEnrangedTimer(GameContext& game, GameEntity bot, float seconds) {
    SetBotTimer<BotEnrangedTimer>(game, bot, seconds);
}

void AddBotInvulnerabilityTimer(GameContext& game, GameEntity bot, float seconds) {
    SetBotTimer<BotInvulnerabilityTimer>(game, bot, seconds);
}

void DeleteBotTimerEntity(GameContext& game, EntityId timerId) {
    if (const GameEntity timer = game.Find<EntityIdComponent>(timerId)) timer.Set<ToDeleteComponent>(true);
}

} // namespace Gameplay
