#pragma once
#include "Core/RunData/AnalyticGameplayStats.h"
#include "Core/RunData/GameplayState.h"
#include "Reference/Reference.h"

namespace Gameplay {

struct GameplayOptions;

struct MasteryProgress {
    int32_t level = 0;
    float fraction = 0; // progress to the next level; 1 at the highest
};

// The state of a run across rooms: the saved record, and values that are kept only in memory.
struct RunDataManager : GameplayState {
    // An empty run, for tests to fill.
    RunDataManager() = default;
    // A new run. Throws when the options have no room or no map at their room index.
    RunDataManager(const GameplayOptions& options, const IReference& reference, std::shared_ptr<GameplayDrop> drop);

    // Continues a saved run under the present id.
    void Restore(const GameplayState& saved);
    void ChangeId(String newId) { id = std::move(newId); }

    // Rooms.
    Ref<RoomRef> room() const { return roomRef; }
    Ref<MapRef> map() const { return mapRefs[roomIndex]; }
    // Makes this room the current one and restarts its clock.
    void SetRoomIndex(int32_t index);
    bool isLastRoom() const { return roomIndex + 1 == roomRefs.Count(); }
    bool isTutorialScenario() const;
    // Throws when there is no such room.
    static Ref<RoomRef> GetRoom(const List<Ref<RoomRef>>& rooms, int32_t index);
    static int32_t GetRoomRevives(const List<ReviveUsed>& revives, int32_t roomIndex);

    // Mastery.
    static MasteryProgress GetLevelAndFractionForMastery(int64_t total, const List<Ref<MasteryLevelRef>>& levels);
    MasteryProgress GetLevelAndFractionForMastery(int64_t total) const;
    int32_t currentMasteryLevel() const { return GetLevelAndFractionForMastery(totalMastery).level; }
    float currentMasteryFractionToNextLevel() const { return GetLevelAndFractionForMastery(totalMastery).fraction; }
    int32_t maxMasteryLevel() const;
    bool isMaxMasteryLevel() const { return currentMasteryLevel() >= maxMasteryLevel(); }
    bool WillGetNewLevelFor(int64_t amount) const;
    void GiveTutorialMastery(int64_t amount) { totalMastery += amount; }
    // Rolls the amount of mastery that the current room gives; 0 for the last one.
    int32_t CalculateMasteryForRoomCompletion() const;

    // Abilities.
    const List<Ref<AbilityLevelRef>>& ChosenAbilitiesLevels() const { return chosenAbilitiesLevels; }
    // Replaces the ability's previous level and returns it, or null. Throws when a level would be skipped.
    Ref<AbilityLevelRef> ReplaceAbilityLevel(Ref<AbilityLevelRef> level);
    void IncRerollAbilitiesTimes() { rerollAbilitiesTimes++; }
    // Returns null when the offer was already used at this level.
    Ref<AllAbilitiesRef> GetAllAbilitiesRefForCurrentMasteryLevel() const;
    void RemoveCurrentMasteryLevelFromAvailableForAllAbilities();

    // Modifiers. Counts one use and returns true, unless the modifier has reached the limit in this run.
    bool HandleModifierUsage(Ref<ModifierRef> modifier, int32_t limit);
    float GetModifierData(const String& name, float defaultValue) const;
    void SetModifierData(String name, float value) { modifiersData.Set(std::move(name), value); }
    // The points stay between 0 and the cap.
    void ChangeArmorPoints(int32_t amount, std::optional<int32_t> cap = {});

    // Weapons.
    const Map<Ref<WeaponSkinRef>, WeaponGameplayData>& weaponGameplayDataSet() const { return equippedWeaponSkins; }
    // Returns the variant of the sidearm's skin that has this rarity; throws when there is none.
    Ref<WeaponRef> GetDefaultWeaponWithRarity(int32_t rarityStars) const;
    // Returns the initial stock of each type of ammunition.
    static List<AmmoState> CreateAmmoStates(const IReference& reference);

    // Statistics.
    void IncEnemiesKilledCount(Ref<EntityRef> enemy) { enemiesKilledCount.GetOrAdd(enemy)++; }
    void IncEnemiesKilledWithHeadshot() { enemiesKilledWithHeadshot++; }
    void IncBossesKilledCount() { bossesKilledCount++; }
    // Sets the kill's time to the time in the room.
    void AddEnemyKillInfo(EnemyKillInfo kill);
    void SetReviveUsed(Ref<ReviveRef> revive) { revivesUsed.Add({revive, roomIndex}); }
    void SetSkillUsed(Ref<SkillRef> skill) { skillsUsed.GetOrAdd(skill)++; }
    void IncTimeInGameplay(float seconds) { timeInGameplaySeconds = timeInGameplaySeconds + Decimal(seconds); }
    void IncTimeInRoom(float seconds) { timeInRoomSeconds = timeInRoomSeconds + Decimal(seconds); }
    int32_t timeInRoomMs() const { return (timeInRoomSeconds * 1000).ToInteger<int32_t>(); }
    void GiveBonusCurrency(float amount) { bonusCurrency += amount; }
    void AddCompletedScenario(Ref<BaseScenarioRef> scenario) { completedScenarios.Add(scenario); }

    // The rooms of the run; not saved.
    List<Ref<RoomRef>> roomRefs;
    std::shared_ptr<GameplayDrop> gameplayDrop;
    Map<Ref<DropItemRef>, int64_t> bookedDrops;    // picked up in the rooms that have ended
    Ref<MasteryProgressionRef> masteryProgression; // may be null
    Ref<WeaponSkinRef> defaultWeaponSkin;          // of the sidearm
    Map<DamageDescriptor, float> damageStatistics; // taken in this room
    List<MedkitUsageDescriptor> medkitUsageStatistics;
    Ref<BotPrototypeRef> mainCharacterKillerBotPrototypeRef;
    Ref<BotAttackRef> mainCharacterKillerBotAttackRef;
    Ref<DamageZoneRef> mainCharacterKillerDamageZoneRef;
    std::optional<double> clockStart;   // the scaled time at which the match's clock was at 0; set by the first room
    float lastPlayingVoiceoverTime = 0; // on the match's clock
    List<Ref<AbilityLevelRef>> declinedAbilities; // in this room, since the last one that was kept

private:
    void InitRun(const GameplayOptions& options);
    void InitPlayer(const GameplayOptions& options, const IReference& reference);
};

} // namespace Gameplay
