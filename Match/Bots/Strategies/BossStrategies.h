#pragma once
#include "Bots/Mind/Executor.h"
#include "Streams/CompositeDisposable.h"

namespace Gameplay::AI {

// Returns the strategy of a boss or of one of its young, or nullptr for any other type.
std::unique_ptr<IExecutor> CreateBossStrategy(Mind& mind);

// The base of strategies that choose among the bot's attacks by its health, and go on in their own way after a stun.
class BossStrategy : public Executor {
public:
    explicit BossStrategy(Mind& mind);

protected:
    // An attack without boss options has these, so it suits any health.
    struct Options {
        float hpMin = 0, hpMax = 1, maxDuration = 0, cooldownAfterAttack = 0;
        int32_t shotsOrder = 0, shotsPerAttack = 1;
        bool onPursuitFailed = false;
    };
    using Filter = std::function<bool(const BotAttackRef&, const Options&)>;

    // Returns the indices of the attacks that pass the filter and suit the bot's health.
    std::vector<int32_t> FindAttacks(const Filter& filter) const;
    Options SelectAttack(int32_t index);
    // Makes the first of FindAttacks the current attack. Returns nothing when there is none.
    std::optional<Options> SelectAttack(const Filter& filter);
    std::optional<Options> SelectAttack(AttackType type, bool onPursuitFailed = false);
    // When the bot has no melee attack for its health, logs the error and starts nothing.
    Options PursueInMelee(const char* error);
    // Counts the boss delay down. Returns true when it is over and the bot has emerged.
    bool UpdateEntrance();
    // Starts a wait, and returns true, when the bot has no target.
    bool WaitIfTargetIsLost();

    virtual void OnStunStarted() {}
    // Called after Reset, when the strategy is running and the bot has a target.
    virtual void OnStunEnded() = 0;

    float _delayTimer = 0; // seconds

private:
    Options OptionsOf(int32_t index) const;

    CompositeDisposable _subscriptions;
};

} // namespace Gameplay::AI
