#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// The triggers of modifiers. The last fields of each component track the trigger's time.

namespace Kvd::Features::Gameplay::Modifiers::Components {

// The rounds in the clip are within these limits.
struct AmmoAmountTriggerComponent {
    float maxAmount = 0, minAmount = 0;
};

struct ArmorPointsAmountTriggerComponent {
    int32_t amount = 0; // at least
};

struct BotsAmountTriggerComponent {
    int32_t amount = 0; // at least
};

struct BotSpecialActionTriggerComponent {
    Ref<BotSpecialActionRef> specialActionRef;
};

struct DamageDealtTriggerComponent {
    List<Ref<DamageTagRef>> damageTags;
    List<HitEffectType> hitEffectType;
    List<Ref<EntityRef>> damageSourceRefs;
    float cooldown = 0, duration = 0;
    bool started = false;
    float timePassed = 0;
};

struct DamageReceivedTriggerComponent {
    List<Ref<DamageTagRef>> damageTags;
    float minDamageAmount = 0, cooldown = 0, duration = 0;
    bool started = false;
    float timePassed = 0;
};

struct EnemiesInRadiusTriggerComponent {
    float sqrRadius = 0, cooldown = 0;
    bool started = false;
    float timeLeft = 0;
};

struct HealthAmountTriggerComponent {
    float healthCoef = 0;   // fraction of the maximum
    int32_t usageCount = 0; // in one run; below 1 for always
    CompareType compareType{};
};

struct IdleTriggerComponent {
    float idleDetectionDuration = 0; // at rest until it fires
    float idleDisableDuration = 0;   // from the first move until it ends
    float sqrDistance = 0;           // what counts as a move
    float time = 0;
    bool isInIdle = false, wasMovedInIdle = false;
    std::optional<Vector3> lastPosition;
};

struct InvisibilityTriggerComponent {};

struct KatanaSkillStrikeTriggerComponent {
    float cooldown = 0;
    bool started = false;
    float timeLeft = 0;
};

struct KillTriggerComponent {
    int32_t killRequiredAmount = 0;
    int32_t killAmount = 0; // so far
    List<Ref<DamageTagRef>> damageTags;
    List<HitEffectType> hitEffectType;
    List<Ref<EntityRef>> damageSourceRefs;
    float cooldown = 0, duration = 0;
    bool started = false;
    float timePassed = 0;
};

struct LevelUpTriggerComponent {
    float cooldown = 0;
    bool started = false;
    float timeLeft = 0;
};

struct MovementTriggerComponent {
    float sqrDistance = 0;
    std::optional<Vector3> lastPosition;
};

struct OncePerRoomTriggerComponent {
    int32_t usageCount = 0; // in one run; below 1 for always
    bool wasTriggered = false;
    float cooldown = 0, duration = 0;
    bool started = false;
    float timePassed = 0;
};

struct OneTimeTriggerComponent {
    float timeLeft = 0;
};

struct PermanentTriggerComponent {};

struct ReloadingStartTriggerComponent {
    float cooldown = 0;
    bool started = false;
    float timeLeft = 0;
};

struct ReloadingTriggerComponent {};

struct SkillActivityTriggerComponent {
    float overtimeDuration = 0; // after the skill has ended
    List<Ref<SkillRef>> skillRefs;
};

struct SkillCooldownTriggerComponent {
    List<Ref<SkillRef>> skillRefs;
};

struct SkillEndTriggerComponent {
    List<Ref<SkillRef>> skillRefs;
    float cooldown = 0;
    bool started = false;
    float timeLeft = 0;
};

struct SkillStartTriggerComponent {
    List<Ref<SkillRef>> skillRefs;
    float cooldown = 0;
    bool started = false;
    float timeLeft = 0;
};

struct TimeTriggerComponent {
    float period = 0;
    float time = 0; // of the period, passed
    float cooldown = 0;
    bool started = false;
    float timeLeft = 0;
};

struct WeaponPowerUpActivityTriggerComponent {};

} // namespace Kvd::Features::Gameplay::Modifiers::Components
