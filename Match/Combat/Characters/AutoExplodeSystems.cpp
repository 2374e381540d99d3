#include "Combat/Characters/BotExplosion.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

bool IsCountdownOver(const GameContext& game, GameEntity bot) {
    return !bot.Has<BotAttackTimer>() ||
           !game.Find<EntityIdComponent>(bot.Get<BotAttackTimer>().timerId).Has<TimerComponent>();
}

// Some bots explode a moment after their death; at once when they had begun to explode by themselves. A scorpion
// waits until her young are out.
struct UpdateAutoExplodeByDeathSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity bot : _dead) {
            const auto& explosion = bot.Get<AutoExplodeOnDeathComponent>();
            if (bot.Has<DeathExplodingComponent>()) {
                if (bot.Get<DeathExplodingComponent>().autoStarted || IsCountdownOver(_contexts.game, bot))
                    AutoExplode(_contexts, bot);
            } else if (explosion.dontExplodeOnHeadshot && bot.Has<DeathInfoComponent>() &&
                       bot.Get<DeathInfoComponent>().hitEffectType == HitEffectType::Head) {
                bot.Remove<AutoExplodeOnDeathComponent>();
            } else {
                StartBotDeathExploding(_contexts, bot, false, explosion.delayBeforeAttack);
            }
        }
    }

private:
    const GameGroup _dead =
        _contexts.game.GetGroup<AllOf<BotComponent, DeadComponent, AutoExplodeOnDeathComponent, EntityIdComponent>,
            NoneOf<SpawnSequenceComponent, ToDeleteComponent>>();
};
const MatchSystem<UpdateAutoExplodeByDeathSystem> updateAutoExplodeByDeathSystem;

// A living bot explodes when its countdown ends, unless its own attack started it: then that attack ends it.
struct UpdateAutoExplodeByTimerSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity bot : _exploding) {
            if (bot.Get<DeathExplodingComponent>().autoStarted || !IsCountdownOver(_contexts.game, bot)) continue;
            AutoExplode(_contexts, bot);
            bot.Get<HealthComponent>().health = 0;
        }
    }

private:
    const GameGroup _exploding =
        _contexts.game.GetGroup<AllOf<DeathExplodingComponent, AutoExplodeOnDeathComponent, HealthComponent>,
            NoneOf<DeadComponent, ToDeleteComponent>>();
};
const MatchSystem<UpdateAutoExplodeByTimerSystem> updateAutoExplodeByTimerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
