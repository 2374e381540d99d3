#pragma once
#include "Core/RunData/WeaponState.h"
#include "Core/Values.h"
#include "Records/InventoryRewards.h"
#include "Rules/Runs/GameResult.h"
#include "Rules/Runs/Loadout.h"

namespace Gameplay {

DESCRIBED(RoomEndReasonTypes)

// The part of a run that is saved, so that the run can be resumed at the start of its current room.
struct GameplayState {
    enum class Part : int32_t { Tutorial, AfterTutorialMissions, Common, Test, Challenge, Trials };

    // Returns a deep copy.
    GameplayState Clone() const;

    Part part{};
    Ref<BaseScenarioRef> scenarioRef; // of the current room
    List<Ref<MapRef>> mapRefs;        // one for each room
    String id;
    int64_t gameplaySeed = 0;
    std::optional<int32_t> generatedLevelSeed; // of the current room
    float health = 0;                          // without the points of buffs, so it may be below 0
    float maxHealth = 0;                       // before buffs
    int64_t totalMastery = 0;
    Ref<RegionRef> regionRef;
    int32_t startRoomIndex = 0;
    Ref<RoomRef> startRoomRef;
    int32_t roomIndex = 0;
    Ref<RoomRef> roomRef;
    List<Ref<AbilityLevelRef>> chosenAbilitiesLevels; // in order of choice
    Map<Ref<WeaponSkinRef>, WeaponGameplayData> equippedWeaponSkins;
    Ref<ProjectilePropertiesRef> equippedGrenadeRef;
    Map<Ref<ModifierRef>, int32_t> modifiersUsage;
    Map<String, float> modifiersData;
    List<WeaponState> weaponStates; // by slot
    int32_t selectedWeapon = 0;     // a slot
    List<AmmoState> ammoStates;     // by AmmoTypes
    DropCounters dropCounters;
    Map<Ref<DropItemRef>, int64_t> dropItems;
    List<Ref<BaseScenarioRef>> completedScenarios;
    List<ReviveUsed> revivesUsed;
    Map<Ref<EntityRef>, int32_t> enemiesKilledCount;
    int32_t bossesKilledCount = 0;
    std::optional<HordeEventDifficultyId> hordeEventDifficultyId;
    std::optional<HordeEventMatchId> hordeEventMatchId;
    int32_t hordeEventWinStreak = 0;
    InventoryRewards rewardForWin, rewardForLose;
    std::optional<ChallengeId> challengeId;
    std::optional<TrialsSectorId> sectorId;
    float bonusCurrency = 0;
    int32_t armorPoints = 0;
    GameplayType gameplayType{};
    int32_t lastBossesKilledCount = 0; // when the current room began
    int32_t bossRoomsCleared = 0, battleRoomsCleared = 0;
    Ref<HeroRef> heroRef;
    int32_t enemiesKilledWithHeadshot = 0;
    Decimal timeInRoomSeconds, timeInGameplaySeconds;
    std::optional<Direction> enterDirection;
    Map<int32_t, Ref<RoomItemsDropRef>> roomItemsDrops; // by room index
    Ref<ElementalDamageTagRef> elementalDamageTagRef;
    RoomEndReasonTypes lastRoomEndReason{};
    bool isGameplayFinished = false;
    int32_t gameplayRestoreCount = 0;
    List<EnemyKillInfo> enemyKillInfos;
    Map<int32_t, int32_t> roomCompletionTimes; // milliseconds by room index
    Map<Ref<SkillRef>, int32_t> skillsUsed;
    int32_t rerollAbilitiesTimes = 0;
    int32_t rerollAbilitiesLimit = 0; // 0 for no limit
    Ref<AllAbilitiesRef> allAbilitiesRef;
    Set<int32_t> availableMasterLevelsForAllAbilities;
    int32_t unchosenAbilities = 0;                // earned so late in a room that the next one offers them
    List<Ref<AbilityTagRef>> unchosenAbilityTags; // of further ones, which only abilities with these tags can be
};
DESCRIBED(GameplayState)
DESCRIBED(GameplayState::Part)

} // namespace Gameplay
