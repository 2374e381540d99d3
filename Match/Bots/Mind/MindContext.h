#pragma once
#include "Bots/Mind/BotHelpers.h"
#include "Core/GameplayGeometry.h"

namespace Utils {
class IRandomHelper;
}

namespace Gameplay::AI {

// One bot as its executors see it. Nearly everything is read from the entity at each call.
class MindContext {
public:
    MindContext(GameEntity botEntity, Contexts& contexts) : botEntity(botEntity), contexts(contexts) {}

    const GameEntity botEntity;
    Contexts& contexts;
    Vector3 spitLaunchDirection; // towards the target, level with the bot
    bool shouldRotatePostAttack = false;

    template<class T> bool Has() const { return botEntity.Has<T>(); }
    // Returns a part of the bot's view or body, or nullptr.
    template<class C, class T> T* Find(Handle<T> C::* handle) const { return FindHeld(botEntity, handle); }

    EntityId id() const { return botEntity.Get<EntityIdComponent>().id; }
    Transform& ownTran() const { return GetTransform(botEntity); }
    Vector3 position() const { return ownTran().position(); }
    Vector3 forward() const { return ForwardOf(ownTran()); }
    PveBotConfiguration& config() const { return *botEntity.Get<BotComponent>().config; }
    BotAttacks& attacks() const { return config().attacks; }
    BotType pveBotType() const { return botEntity.Get<PveBotCharacterComponent>().pveBotType; }
    bool isEmerging() const { return Has<EmergingComponent>(); }
    bool isRotating() const { return IsPlayingRotation(botEntity); }
    // Returns the bot's health as a fraction of its full health.
    float GetHealthPrc() const;

    // Length of the bot's own frame in seconds, which is shorter while the bot is slowed, and the time of the match.
    float deltaTime() const { return GetBotDeltaTime(contexts.game, botEntity); }
    float time() const;
    ::Utils::IRandomHelper& random() const;
    const GameplayCommonRef& common() const;
    bool isPreWanderingState() const;

    // A walker has the first, a flyer the second; otherwise nullptr.
    BoidsAgent* agent() const { return Find(&BoidsAgentComponent::agent); }
    PathAgent* flyAgent() const { return Find(&PathAgentComponent::pathAgent); }

    bool hasBotTarget() const { return Has<BotTargetComponent>(); }
    bool isReadyToPursue() const { return hasBotTarget() && !isEmerging(); }
    // The bot's target; throws without one.
    BotTargetComponent& target() const { return botEntity.Get<BotTargetComponent>(); }
    GameEntity targetEntity() const { return contexts.game.Find<EntityIdComponent>(target().targetId); }
    float DistanceToMoveSensor() const { return Distance(position(), target().moveSensorPosition); }
    float DistanceToAttackSensor() const { return Distance(position(), target().attackSensorPosition); }
    // The point of the target that the current attack aims at.
    Vector3 aimPoint() const { return target().attackSensorPosition + attacks().attackHeightOffset(); }

    // Added when it is first used.
    BotFiringControlComponent& firing() const;
    bool isFiring() const { return Has<BotFiringControlComponent>() && firing().isFiring; }
    void isFiring(bool value) const;

    // Points spitLaunchDirection at the point, and records whether the bot faces it within the angle, in degrees.
    void UpdateLaunchDirection(Vector3 point, float attackAngle);
    // Turns towards where the bot believes its target to be; not towards an invisible one.
    void RotateTowardsTarget() const;

    // Shows the indicator near the end of the attack's prepareDelay. Returns true when so many seconds exceed the
    // delay.
    bool UpdateAttackIndicator(float prepareTime) const;
    // The current attack's cooldown as the bot's buffs make it.
    float GetAttackCooldown() const;
    // Starts the attack timer for the wind-up, the shoot delay for the whole attack, and the cooldown.
    void StartAttackTimers(float delayAfterAttack) const;
    void StartAttackTimers() const { StartAttackTimers(attacks().delayAfterAttack()); }
    // Hurts the target if it is in sight, and within the current attack's reach and angle as seen from `origin`.
    void TryHitTargetMelee(Vector3 origin) const;
};

} // namespace Gameplay::AI
