#pragma once
#include "Bots/Mind/Executor.h"

namespace Gameplay::AI {

// The base of executors that fire bursts of projectiles, while a pursuit above them moves the bot.
class BurstExecutor : public Executor {
public:
    using Executor::Executor;

    void Reset() override;
    void OnStopped() override { _mc.isFiring(false); }
    void OnChildCompleted(ExecutorResult result) override;
    String GetDbgStr() const override { return "Pursuit(Melee) [" + StateName() + "]"; }

protected:
    EXECUTOR_STATES(DistanceAssessment, Prepare, PrepareDelay, Attack, Fire, PostAttack)

    bool IsInRange(const BotAttackRef& attack) const;
    // Whether a cooldown has passed since the last attack began.
    bool IsShotIntervalOver() const;
    // Starts the timers of the current attack, and enters the state Fire.
    void StartBurst();
    // Fires the shots that are due, and enters PostAttack after the last. `fire` returns false to end the burst early.
    void UpdateBurst(const std::function<bool(int32_t index)>& fire);
    // Launches a projectile of the kind that the last check of the line of fire has planned, if there is one.
    void SpawnProjectile(Vector3 start) const;

private:
    int32_t _burstCounter = 0;
};

// Spits the current attack straight or in an arc, after a preparation if the attack has one.
class SpitExecutor final : public BurstExecutor {
public:
    using BurstExecutor::BurstExecutor;

    // Sets how many projectiles it launches. With dontInterruptAttack it goes on when the target leaves the range or
    // the line of fire.
    void SetLaunchParams(int32_t launchCount, bool dontInterruptAttack);
    void Reset() override;
    void Execute() override;
    void OnStopped() override;

private:
    bool CheckTarget();
    void StartAttackOrPrepare();
    void UpdateAttack();
    bool Fire(int32_t index);

    std::optional<int32_t> _launchCount; // attacks left
    float _prepareTime = 0;
    bool _dontInterruptAttack = false;
};

// Fires the bot's straight attack when its line of fire is clear, and otherwise its arc.
class FireSpitterSpitExecutor final : public BurstExecutor {
public:
    using BurstExecutor::BurstExecutor;

    // Throws when the bot lacks one of the two attacks.
    void Reset() override;
    void Execute() override;

private:
    // Returns the attack that can hit now, or none.
    Ref<BotAttackRef> UpdateLaunchData(bool ignoresAngle);
    std::shared_ptr<ILaunchData> Plan(Ref<BotAttackRef> attack, bool ignoresAngle) const;
    void UpdateAttack();
    bool Fire(int32_t index);

    Ref<BotAttackRef> _straightAttack, _arcAttack;
};

} // namespace Gameplay::AI
