#pragma once
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Triggers.h"
#include "Core/MatchSystem.h"

// What the systems of triggers have in common.
namespace Gameplay::ECS::Systems {

// Gives a modifier its buff while the modifier's trigger holds and its master lives.
class TriggerBaseSystem : public GameplaySystem {
public:
    TriggerBaseSystem(Contexts& contexts, ModifiersGroup modifiers)
        : GameplaySystem(contexts), _modifiers(std::move(modifiers)) {}

    void Execute() final;

protected:
    // Checked once in each pass.
    virtual bool CheckCondition(ModifiersEntity modifier, GameEntity master) = 0;
    // Whether each pass in which the trigger holds has a reason of its own, and so gives a new buff.
    virtual bool FiresAnew(ModifiersEntity) const { return false; }
    // The characters that made the trigger fire.
    virtual List<ParticipantData> ProvideParticipants(ModifiersEntity, GameEntity) { return nullptr; }
    // How far it is from firing again, from 0 to 1.
    virtual float GetTriggerProgress(ModifiersEntity) { return 0; }

    // Returns the seconds of this pass. For the hero's modifiers they are play time, so his buffs wait while he is
    // down.
    float DeltaTime() const { return _deltaTime; }

private:
    void Activate(ModifiersEntity modifier, GameEntity master);

    const ModifiersGroup _modifiers;
    float _deltaTime = 0;
};

template<class Trigger> class TriggerSystem : public TriggerBaseSystem {
public:
    explicit TriggerSystem(Contexts& contexts)
        : TriggerBaseSystem(contexts, contexts.modifiers.GetGroup<AllOf<ModifierComponent, Trigger>>()) {}
};

// Starts a trigger whose timer runs for the cooldown.
template<class Trigger> bool HandleTriggerStart(Trigger& trigger) {
    trigger.started = true;
    trigger.timeLeft = trigger.cooldown;
    return true;
}
// Whether the timer of a trigger that has started still runs.
template<class Trigger> bool HandleStartedTrigger(Trigger& trigger, float deltaTime) {
    trigger.started = trigger.timeLeft > 0;
    if (trigger.started) trigger.timeLeft -= deltaTime;
    return trigger.started;
}

// Handles a trigger that holds for the duration once the condition was true, and doesn't ask it again before the
// cooldown is over. Without a duration it holds for the pass of the condition only, even while play time stands still.
template<class Trigger, class Condition>
bool CheckTimeCondition(Trigger& trigger, float deltaTime, Condition condition) {
    bool holds = false;
    if (trigger.started) {
        trigger.timePassed += deltaTime;
        holds = trigger.duration > 0 && trigger.timePassed <= trigger.duration;
        const bool rests = trigger.timePassed < trigger.cooldown;
        trigger.started = holds || rests;
        if (rests) return holds;
    }
    if (!condition()) return holds;
    trigger.timePassed = 0;
    trigger.started = true;
    return true;
}
template<class Trigger> float GetCooldownProgress(const Trigger& trigger) {
    if (!trigger.started) return 1;
    return trigger.cooldown == 0 ? 0 : Clamp01(trigger.timePassed / trigger.cooldown);
}

} // namespace Gameplay::ECS::Systems
