#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

FORWARD(Gameplay, FlameBallConfig)
FORWARD(Gameplay, FlamethrowerSkillData)
FORWARD(Gameplay, IFlameBallController)
FORWARD(Kvd::Features::Gameplay::Skills::Presentation, InvisibilityView)
FORWARD(Kvd::Gameplay::VFXs, VFXHandlerAggregator)

// The skills of heroes.

namespace Kvd::Features::Gameplay::Skills::Components {

// A skill of a character, on an entity of its own.
struct SkillComponent {
    Ref<SkillRef> skillRef;
    bool isHandling = false; // it was started and has not ended
    EntityId entityCharacterId;
    bool isExclusiveActivation = false;
};

// The time during which the skill works.
struct SkillProgressionComponent {
    Ref<SkillRef> skillRef;
    float activityDuration = 0, activityTimePassed = 0;
};

struct SkillUnavailableComponent {};

struct DashComponent {
    Vector3 startDirection; // of length 1
    float timeLeft = 0, dashDuration = 0;
};

struct FlamethrowerSkillComponent {
    FlamethrowerState state{};
    float stateTimeLeft = 0, workingDuration = 0, flameBallMaxRange = 0, flameBallSpawnInterval = 0,
          flameBallMoveCollisionRadius = 0;
    Ref<FlamethrowerSkillRef> skillRef;
    float lastFlameBallSpawnTime = 0;
    Ref<FlamethrowerAttackRef> attackRef;
    List<Ref<EffectOverTimeRef>> effectOverTimeRefs;
};

struct FlameBallComponent {
    Handle<IFlameBallController> controller;
    std::shared_ptr<FlameBallConfig> config;
    std::shared_ptr<FlamethrowerSkillData> flamethrowerData;
    float distanceTravelled = 0, maxDistanceTravelled = 0;
    bool isStopped = false;
    float damageSphereRadius = 0, lifeTime = 0;
    float interactionTickInterval = 0; // between two damages
    float interactionTickTimeLeft = 0;
    float speedCollisionFactor = 0; // slower where it collides
};

struct InvisibilitySkillComponent {
    Ref<InvisibilitySkillRef> skillRef;
    bool initComplete = false, animationComplete = false;
    List<EntityRefId> allowedSkills; // that don't end it
    bool isFireDisabled = false;
};

struct InvisibilitySkillViewComponent {
    Handle<InvisibilityView> view;
    Handle<VFXHandlerAggregator> killEffectView; // flashes when the invisible character kills; may be none
    EntityId invokerId;                          // names the cause of its material replacements
    Ref<MaterialReplacementRef> playerVFXMaterialRef;
};

struct InvisibleComponent {};

struct KatanaSkillComponent {
    Ref<KatanaSkillRef> skillRef;
    DamageData damageData;
    float stateTimeLeft = 0, beforeHitDuration = 0, afterHitDuration = 0, overtimeDuration = 0;
    float singleTargetDamageCoef = 0; // factor when only one is hit
    float damageCoef = 0;             // multiplier
    Set<CharacterBodyPartType> ignoredBodyParts;
    int32_t strikesLeft = 0;
};

struct KatanaSkillStateComponent {
    KatanaState state{};
};

} // namespace Kvd::Features::Gameplay::Skills::Components

namespace Gameplay::ECS::Components {

// How often the skill can be used.
struct ChargerComponent {
    int32_t maxCharges = 0, currentCharges = 0;
    float chargeDuration = 0;
    float chargePassed = 0; // of the next charge
};

struct ChargeProgressComponent {
    float chargeProgress = 0; // left of the flame, 1 to 0
};

} // namespace Gameplay::ECS::Components
