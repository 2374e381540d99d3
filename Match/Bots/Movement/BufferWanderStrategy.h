#pragma once
#include "Bots/Movement/WanderStrategy.h"

namespace Gameplay::AI {

// Wanders, and at intervals buffs the nearest other bot, up to a limit. Bots that get too far away lose their buff.
class BufferWanderStrategy final : public WanderCycle {
public:
    explicit BufferWanderStrategy(Mind& mind);

    void Reset() override;
    void Execute() override;
    void OnChildCompleted(ExecutorResult result) override;
    String GetDbgStr() const override { return "BufferWanderStrategy [" + StateName() + "]"; }

private:
    bool TryMove(float radius) override;
    void FindBuffTarget();
    bool IsBotTypeAllowed(GameEntity bot) const;
    void UpdateBuffTargets();

    const GameGroup _otherBotsGroup;
    float _buffTimer = 0; // seconds since the last buff
    int32_t _usedTargetSlots = 0;
};

} // namespace Gameplay::AI
