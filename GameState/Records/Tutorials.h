#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Rooms.h"
#include "Records/InventoryRewards.h"

namespace Portable::Reference::Gameplay {

// The first match. Names of enemies and markers are places in its level.
struct GameplayTutorialRef : EntityRef {
    Ref<AmmoDropItemRef> ammoDrop;
    float cameraStepAngle = 0; // degrees that the player must look around
    float chestStepDelay = 0;
    float dashCooldown = 0;
    Ref<DropCounterRef> dropCounter;
    bool dropItem = false;
    List<String> enemies2;
    List<String> enemies3;
    String enemy1_1;
    float fireStepDelay = 0;
    float grenadeCooldown = 0;
    bool haveMasteryStep = false;
    float mainTaskStepBotAttackDamage = 0;
    String markerMovePoint1;
    String markerMovePoint2;
    String markerMovePoint3;
    float masteryStepDelay = 0;
    Ref<BotAssemblyRef> mobRef1;
    Ref<BotAssemblyRef> mobRef2;
    Ref<BotAssemblyRef> mobRef3;
    float playerMinHealth = 0; // health that the player never falls below
    float stepFireBotHealth = 0;
    float stepMovementMarkerRadius = 0;
    int32_t tutorialMastery = 0;
    Ref<WeaponVariantDropItemRef> weaponVariantDrop;
};

} // namespace Portable::Reference::Gameplay

namespace Kvd::Tutorial::Reference {

struct TutorialConfigRef : EntityRef {
    Map<Ref<RegionRef>, int32_t> addGameplayCountOnSkipCheat; // not used
    String behaviorTreeAgentPrefab;
    bool effectMechanicsEnabled = false;
    Ref<TutorialMetaStepRef> equipmentTutorial;
    bool gotoMetaAfterTutorial = false;
    Ref<RegionRef> regionRef;
    Ref<GenericWindowResultRef> skipAll; // not used, nor are the next four
    Ref<GenericWindowResultRef> skipGame;
    Ref<GenericWindowResultRef> skipMeta;
    Ref<GenericWindowResultRef> skipNone;
    Ref<GenericWindowRef> skipTutorialWindow;
    Ref<TutorialMetaStepRef> talentsTutorial;
    Ref<RegionRef> unlockRegionRefOnSkipCheat;
    bool wareMechanicsEnabled = false;
};

// Something that the player learns once.
struct TutorialStepBaseRef : EntityRef {

protected:
    TutorialStepBaseRef() = default;
};

// Learnt in a match.
struct GameplayTutorialStepRef : TutorialStepBaseRef {
    bool allowLeave = false;
    InventoryRewards hiddenRewards; // given without a word
    InventoryRewards rewards;
};

// Not used by the game.
struct BasicsGameplayTutorialStepRef : GameplayTutorialStepRef {
    String customerCountPrefab;
    String desiredPrefab;
    String finalPrefab;
    float mergeDelay = 0;
    String mergePrefab;
    String sellPrefab;
    String starsPrefab;
    float startDelay = 0;
    String timerPrefab;
};

// Learnt between matches.
struct TutorialMetaStepRef : TutorialStepBaseRef {
    Ref<ConditionRef> condition;
};

struct TutorialDialogRef : EntityRef {
    String icon;
    LocalizedStringId lidMessage;
    LocalizedStringId lidSubTitle; // empty for the usual one
    LocalizedStringId lidTitle;
    String prefab;
};

struct TutorialDlcGateCheckRef : EntityRef {
    Ref<DlcGateRef> gateRef;
};

// Not used by the game, from here to the end of the file.
struct ContextTutorialRef : EntityRef {};

struct EffectMechanicsTutorialRef : EntityRef {
    Ref<EffectRef> effectRef;
    String messagePrefab;
};

struct GameplayConditionTutorialBaseRef : EntityRef {
    String messagePrefab;
};

struct GameplayTutorialAnalyticsSignalRef : EntityRef {
    String str1;
    String str2;
};

struct TutorialMissionAnalyticsSignalsRef : EntityRef {
    Ref<GameplayTutorialAnalyticsSignalRef> endSignal;
    Ref<GameplayTutorialAnalyticsSignalRef> startSignal;
};

} // namespace Kvd::Tutorial::Reference
