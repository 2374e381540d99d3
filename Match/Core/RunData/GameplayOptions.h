#pragma once
#include "Core/RunData/GameplayState.h"
#include "Records/Forward/Events.h"
#include "Records/GameplayConfig.h"

namespace Gameplay {

// A bot of a test room.
struct BotInfo {
    Ref<BotAssemblyRef> botAssembly;
    Ref<ElementalShieldRef> elementalShield;
};

// The input of a run. Only `runId` ever changes.
struct GameplayOptions {
    // The run.
    String runId;
    int64_t gameplaySeed = 0;
    GameplayState::Part part = GameplayState::Part::Common;
    GameplayType gameplayType{};
    Ref<RegionRef> regionRef;
    List<Ref<RoomRef>> roomRefs;
    List<Ref<MapRef>> mapRefs;               // one for each room
    List<Ref<BaseScenarioRef>> scenarioRefs; // one for each room
    std::optional<int32_t> startRoomIndex, roomIndex;
    int32_t regionProgress = 0;
    int64_t startingXP = 0;
    int32_t selfIndex = 0;
    Ref<GameplayTutorialStepRef> tutorialGameplayRef;

    // The levels.
    EnvironmentMode environment{}; // Default leaves it to the mutators
    List<Ref<MutatorRef>> mutators;
    Ref<HazardsGroupRef> hazards; // overrides those of the rooms
    String snapshot = nullptr;    // overrides that of the map
    std::optional<int32_t> overrideLevelSeed;
    Map<int32_t, Ref<RoomItemsDropRef>> roomItemsDrops; // by room index

    // The player.
    HeroInfo heroInfo;
    PlayerInfo playerInfo;
    EquipmentData equipmentData;
    List<EquipmentInfo> equipmentInfos;
    WeaponsData weaponsData;
    bool isAutoEquipWeapons = false;
    List<Ref<SkillRef>> skills; // the first two are used
    List<Ref<AbilityLevelRef>> abilities;
    Set<EntityRefId> availableAbilities;
    Ref<AllAbilitiesRef> allAbilitiesRef;
    int32_t rerollAbilitiesLimit = 0;
    int64_t mastery = 0;
    List<WeaponState> weaponStates; // empty for the sidearm alone
    List<AmmoState> ammoStates;     // empty for the initial stocks
    int32_t selectedWeapon = 0;
    ReviveData reviveData;

    // The balance.
    GameplayCoeffs gameplayCoeffs;
    std::optional<float> requiredPowerAdaptCoef;
    Ref<ElementalDamageTagRef> elementalDamageTagRef, overrideElementalDamageTag;

    // Events, challenges and trials.
    std::optional<HordeEventDifficultyId> hordeEventDifficultyId;
    std::optional<HordeEventMatchId> hordeEventMatchId;
    int32_t hordeEventWinStreak = 0;
    InventoryRewards rewardForWin, rewardForLose;
    std::optional<ChallengeId> challengeId;
    std::optional<ChallengeDifficultyId> challengeDifficulty;
    std::optional<TrialsSectorId> sectorId;
    bool isTrialsWeeklyChapter = false;

    // Test rooms.
    List<BotInfo> testBotInfos, testStaticBotInfos;
    int32_t giveAbilitiesAtStartNumber = 0;
};

} // namespace Gameplay
