#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Items.h"
#include "Types/Curve.h"
#include "Types/Vector.h"

namespace Gameplay {

// Ids of the sounds that belong to no record.
struct SoundConfig {
    String dashSFX, grenadeThrowSFX;
    String runStepOwnSFX;
    float runStepDelaySec = 0.4f; // between two steps
    String landingSFX;
    String environmentHitSFX, bodyHitSFX, headHitSFX, mechanicalHitSFX, playerHitSFX;
    String lowHealthSFX;        // while the hero has less than a part of his health
    float lowHealthCoef = 0.3f; // that part
    String bossMusic;           // while a boss lives
};
DESCRIBED(SoundConfig)

struct CurveConfig {
    std::shared_ptr<Curve> projectileDamageCurve; // factor by distance from an explosion, 0 to 1
    Curve slideSpeedMultiplierCurve;              // factor on the speed by progress of a dash, 0 to 1
    Curve telegraphCircleRadiusCurve;             // factor on the radius by lifetime, 0 to 1
};
DESCRIBED(CurveConfig)

// Offsets of the camera in metres, by seconds since the start.
struct CameraShakeInfo {
    String id;
    Curve xShake, yShake, zShake;
};
DESCRIBED(CameraShakeInfo)

struct CameraShakeConfig {
    List<std::shared_ptr<CameraShakeInfo>> shakes;
    Curve shakeStrengthByDistance;
    Vector3 minShakeLimits, maxShakeLimits; // of the sum of all shakes
};
DESCRIBED(CameraShakeConfig)

// The weights with which bots steer in a crowd.
struct BoidsConfig {
    float SeperationWeight = 2.2f, AlignmentWeight = 0.3f, CohesionWeight = 0.05f, AvoidanceWeight = 2.8f;
    bool TightFormation = true;
};
DESCRIBED(BoidsConfig)

struct JumpData {
    Curve startMovementCurveY, startMovementCurveXZ;
    float startDuration = 0, landingDuration = 0; // seconds
    float g = 0;                                  // gravity, positive
};
DESCRIBED(JumpData)

struct JumpAttackData {
    Curve moveForward;
};
DESCRIBED(JumpAttackData)

// The fraction of a dodge's distance by its progress, 0 to 1.
struct DodgeData {
    Curve moveSideways, moveForward;
};
DESCRIBED(DodgeData)

// How each type of bot jumps and dodges.
struct JumpConfig {
    struct JumpType {
        BotType botType{};
        bool enragedMode = false;
        JumpData jumpData;
    };
    struct JumpAttackType {
        BotType botType{};
        JumpAttackData jumpAttackData;
    };
    struct DodgeType {
        BotType botType{};
        std::shared_ptr<DodgeData> dodgeData;
    };

    List<JumpType> jumpTypes;
    List<JumpAttackType> jumpAttackTypes;
    List<DodgeType> dodgeTypes;
};
DESCRIBED(JumpConfig::JumpType)
DESCRIBED(JumpConfig::JumpAttackType)
DESCRIBED(JumpConfig::DodgeType)
DESCRIBED(JumpConfig)

// The tuning that all rooms of a run share: the common record, and the files that it names.
struct GameConfig {
    GameConfig() = default;
    // Reads the files; throws an error that names the one that is missing or broken.
    explicit GameConfig(Ref<GameConfigRef> record);

    Ref<GameplayCommonRef> reference;
    Ref<WeaponsConfigRef> weaponsConfigRef;
    int32_t characterLocationHeartbeatInterval = 0; // seconds

    SoundConfig soundConfig;
    CurveConfig curveConfig;
    CameraShakeConfig cameraShakeConfig;
    BoidsConfig boidsConfig;
    JumpConfig jumpConfig;

    bool hasGoodEffects = true; // the effects quality is above Poor
};

} // namespace Gameplay
