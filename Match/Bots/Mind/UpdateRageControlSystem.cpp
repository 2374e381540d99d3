#include "Bots/Mind/BotHelpers.h"
#include "Combat/Characters/BotTimers.h"
#include "Core/Components/Room.h"
#include "Core/IMind.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// A bot with rage parameters becomes enraged, once, when its health falls below their share.
class UpdateRageControlSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity bot : _calm) {
            const RageParamsRef& rage = *bot.Get<RageControlComponent>().rageParamsRef;
            const auto& health = bot.Get<HealthComponent>();
            if (health.health < health.maxHealth * rage.damageToRage) Enrage(bot, rage);
        }
    }

private:
    void Enrage(GameEntity bot, const RageParamsRef& rage) {
        if (rage.rageHPRegenInterval > 0 && rage.rageHPRegenStrength > 0)
            bot.Replace<RegenHealthComponent>(
                rage.rageHPRegenStrength, rage.rageHPRegenInterval, _game.Get<TimeComponent>().time);
        bot.Remove<RageControlComponent>();
        bot.Set<EnragedComponent>(true);
        if (bot.Has<BotComponent>()) {
            AI::BotAttacks& attacks = bot.Get<BotComponent>().config->attacks;
            attacks.damageMultiplier = rage.rageDamageBonus;
            attacks.AddMultiplierValue(AttackParams::attackCooldown, rage.rageAttackCooldownBonus);
            attacks.AddMultiplierValue(AttackParams::delayBeforeAttack, rage.delayBeforeAttackCoef);
            attacks.AddMultiplierValue(AttackParams::delayAfterAttack, rage.delayAfterAttackCoef);
        }
        if (bot.Has<BotMindComponent>()) bot.Get<BotMindComponent>().mind->SetSpeedCoef(rage.rageMoveSpeedBonus);
        if (auto* animation = FindHeld(bot, &EnragedAnimationComponent::enragedAnimation)) animation->PlayEnraged();
        RemoveBotTimer<BotShootDelayTimer>(_game, bot);
        RemoveBotTimer<BotAttackTimer>(_game, bot);
        AddBotEnrangedTimer(_game, bot, rage.rageTransitionDuration);
    }

    GameContext& _game = _contexts.game;
    const GameGroup _calm = _game.GetGroup<AllOf<RageControlComponent, HealthComponent>,
        NoneOf<DeadComponent, StunnedComponent, EnragedComponent>>();
};
const MatchSystem<UpdateRageControlSystem> updateRageControlSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
