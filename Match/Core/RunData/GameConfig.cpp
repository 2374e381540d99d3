#include "Core/RunData/GameConfig.h"

#include "Core/Configurations/ReadConfig.h"
#include "Records/GameConfig.h"
#include "Records/GameplayConfig.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(SoundConfig,
    FIELDS(dashSFX, grenadeThrowSFX, runStepOwnSFX, runStepDelaySec, environmentHitSFX, bodyHitSFX, headHitSFX,
        mechanicalHitSFX, playerHitSFX) FIELDS(landingSFX, lowHealthSFX, lowHealthCoef, bossMusic))
DESCRIBE(CurveConfig, FIELDS(projectileDamageCurve, slideSpeedMultiplierCurve, telegraphCircleRadiusCurve))
DESCRIBE(CameraShakeInfo, FIELDS(id, xShake, yShake, zShake))
DESCRIBE(CameraShakeConfig, FIELDS(shakes, shakeStrengthByDistance, minShakeLimits, maxShakeLimits))
DESCRIBE(BoidsConfig, FIELDS(SeperationWeight, AlignmentWeight, CohesionWeight, AvoidanceWeight, TightFormation))
DESCRIBE(JumpData, FIELDS(startMovementCurveY, startMovementCurveXZ, startDuration, landingDuration, g))
DESCRIBE(JumpAttackData, FIELDS(moveForward))
DESCRIBE(DodgeData, FIELDS(moveSideways, moveForward))
DESCRIBE(JumpConfig::JumpType, FIELDS(botType, enragedMode, jumpData))
DESCRIBE(JumpConfig::JumpAttackType, FIELDS(botType, jumpAttackData))
DESCRIBE(JumpConfig::DodgeType, FIELDS(botType, dodgeData))
DESCRIBE(JumpConfig, FIELDS(jumpTypes, jumpAttackTypes, dodgeTypes))

GameConfig::GameConfig(Ref<GameConfigRef> record)
    : reference(record->gameplayCommonRef), weaponsConfigRef(record->weaponsConfigRef),
      characterLocationHeartbeatInterval(record->gameplayHeartBeatPeriodSecs),
      soundConfig(ReadConfig<SoundConfig>(reference->soundConfigPath)),
      curveConfig(ReadConfig<CurveConfig>(reference->curveConfigPath)),
      cameraShakeConfig(ReadConfig<CameraShakeConfig>(reference->cameraShakeConfigPath)),
      boidsConfig(ReadConfig<BoidsConfig>(reference->boidsConfigPath)),
      jumpConfig(ReadConfig<JumpConfig>(reference->jumpConfigPath)) {}

} // namespace Gameplay
