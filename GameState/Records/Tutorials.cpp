#include "Records/Tutorials.h"

#include "Types/Describe.h"

namespace Portable::Reference::Gameplay {

DESCRIBE(GameplayTutorialRef,
    BASE(EntityRef) FIELDS(ammoDrop, cameraStepAngle, chestStepDelay, dashCooldown, dropCounter, dropItem, enemies2,
        enemies3, enemy1_1, fireStepDelay, grenadeCooldown, haveMasteryStep, mainTaskStepBotAttackDamage,
        markerMovePoint1, markerMovePoint2, markerMovePoint3, masteryStepDelay, mobRef1, mobRef2, mobRef3,
        playerMinHealth, stepFireBotHealth, stepMovementMarkerRadius, tutorialMastery, weaponVariantDrop))

} // namespace Portable::Reference::Gameplay

namespace Kvd::Tutorial::Reference {

DESCRIBE(TutorialConfigRef,
    BASE(EntityRef) FIELDS(addGameplayCountOnSkipCheat, behaviorTreeAgentPrefab, effectMechanicsEnabled,
        equipmentTutorial, gotoMetaAfterTutorial, regionRef, skipAll, skipGame, skipMeta, skipNone, skipTutorialWindow,
        talentsTutorial, unlockRegionRefOnSkipCheat, wareMechanicsEnabled))
DESCRIBE(TutorialStepBaseRef, BASE(EntityRef))
DESCRIBE(GameplayTutorialStepRef, BASE(TutorialStepBaseRef) FIELDS(allowLeave, hiddenRewards, rewards))
DESCRIBE(
    BasicsGameplayTutorialStepRef, BASE(GameplayTutorialStepRef) FIELDS(customerCountPrefab, desiredPrefab, finalPrefab,
                                       mergeDelay, mergePrefab, sellPrefab, starsPrefab, startDelay, timerPrefab))
DESCRIBE(TutorialMetaStepRef, BASE(TutorialStepBaseRef) FIELDS(condition))
DESCRIBE(TutorialDialogRef, BASE(EntityRef) FIELDS(icon, lidMessage, lidSubTitle, lidTitle, prefab))
DESCRIBE(TutorialDlcGateCheckRef, BASE(EntityRef) FIELDS(gateRef))
DESCRIBE(ContextTutorialRef, BASE(EntityRef))
DESCRIBE(EffectMechanicsTutorialRef, BASE(EntityRef) FIELDS(effectRef, messagePrefab))
DESCRIBE(GameplayConditionTutorialBaseRef, BASE(EntityRef) FIELDS(messagePrefab))
DESCRIBE(GameplayTutorialAnalyticsSignalRef, BASE(EntityRef) FIELDS(str1, str2))
DESCRIBE(TutorialMissionAnalyticsSignalsRef, BASE(EntityRef) FIELDS(endSignal, startSignal))

} // namespace Kvd::Tutorial::Reference
