#include "Core/RunData/RunDataManager.h"

#include "Core/RunData/GameplayOptions.h"
#include "Records/Abilities.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Rooms.h"
#include "Records/Units.h"
#include "Records/Weapons.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Text/Format.h"
#include "Types/Random.h"

namespace Gameplay {

// Returns the levels at which the player may buy all offered abilities.
static std::vector<int32_t> DrawMasteryLevels(const AllAbilitiesRef& offer, int64_t seed) {
    std::vector<int32_t> levels;
    for (int32_t level = offer.masteryLevelMin; level <= offer.masteryLevelMax; level++) levels.push_back(level);
    SystemRandomGenerator generator(static_cast<int32_t>(seed));
    while (std::ssize(levels) > std::max(0, offer.count))
        levels.erase(levels.begin() + generator.Next(static_cast<int32_t>(levels.size())));
    return levels;
}

RunDataManager::RunDataManager(
    const GameplayOptions& options, const IReference& reference, std::shared_ptr<GameplayDrop> drop)
    : roomRefs(options.roomRefs.Clone()), gameplayDrop(std::move(drop)),
      masteryProgression(options.regionRef->masteryProgressionRef) {
    InitRun(options);
    InitPlayer(options, reference);
}

void RunDataManager::InitRun(const GameplayOptions& options) {
    id = options.runId;
    part = options.part;
    gameplayType = options.gameplayType;
    gameplaySeed = options.gameplaySeed;
    regionRef = options.regionRef;
    mapRefs = options.mapRefs.Clone();
    SetRoomIndex(options.roomIndex.value_or(0));
    startRoomIndex = options.startRoomIndex.value_or(roomIndex);
    startRoomRef = GetRoom(roomRefs, startRoomIndex);
    for (const auto& [index, items] : options.roomItemsDrops) roomItemsDrops.Add(index, items);
    elementalDamageTagRef =
        options.overrideElementalDamageTag ? options.overrideElementalDamageTag : options.elementalDamageTagRef;
    hordeEventDifficultyId = options.hordeEventDifficultyId;
    hordeEventMatchId = options.hordeEventMatchId;
    hordeEventWinStreak = options.hordeEventWinStreak;
    rewardForWin = options.rewardForWin.Clone();
    rewardForLose = options.rewardForLose.Clone();
    challengeId = options.challengeId;
    sectorId = options.sectorId;
}

void RunDataManager::InitPlayer(const GameplayOptions& options, const IReference& reference) {
    heroRef = options.heroInfo.heroRef;
    health = maxHealth = options.equipmentData.outfitSummary.healthTotal;
    equippedGrenadeRef = options.equipmentData.grenadeRef;

    const Ref<WeaponRef> sidearm = options.weaponsData.sidearmRef;
    defaultWeaponSkin = sidearm->weaponSkinRef;
    for (const auto& [skin, data] : options.weaponsData.weaponGameplayDatas)
        equippedWeaponSkins.Add(skin, {data.perks.Clone(), data.rarityRef});
    weaponStates = options.weaponStates.IsEmpty() ? List<WeaponState>{{sidearm}} : options.weaponStates.Clone();
    ammoStates = options.ammoStates.IsEmpty() ? CreateAmmoStates(reference) : options.ammoStates.Clone();
    selectedWeapon = options.selectedWeapon;

    totalMastery = options.mastery;
    chosenAbilitiesLevels.AddRange(options.abilities);
    rerollAbilitiesLimit = options.rerollAbilitiesLimit;
    allAbilitiesRef = options.allAbilitiesRef;
    if (!allAbilitiesRef) return;
    for (const int32_t level : DrawMasteryLevels(*allAbilitiesRef, gameplaySeed))
        availableMasterLevelsForAllAbilities.Add(level);
}

void RunDataManager::Restore(const GameplayState& saved) {
    const String currentId = id;
    static_cast<GameplayState&>(*this) = saved.Clone();
    id = currentId;
}

void RunDataManager::SetRoomIndex(int32_t index) {
    const Ref<RoomRef> next = GetRoom(roomRefs, index);
    if (index >= mapRefs.Count() || !mapRefs[index])
        throw InvalidDataException(Format("The run has no map for the room {0}.", next->id));
    roomRef = next;
    roomIndex = index;
    timeInRoomSeconds = 0;
    declinedAbilities.Clear();
}

bool RunDataManager::isTutorialScenario() const { return scenarioRef && scenarioRef == roomRef->tutorialScenario; }

Ref<RoomRef> RunDataManager::GetRoom(const List<Ref<RoomRef>>& rooms, int32_t index) {
    if (index < 0 || index >= rooms.Count())
        throw InvalidDataException(Format("There is no room {0} among {1} rooms.", index, rooms.Count()));
    return rooms[index];
}

int32_t RunDataManager::GetRoomRevives(const List<ReviveUsed>& revives, int32_t roomIndex) {
    return std::ranges::count(revives, roomIndex, &ReviveUsed::roomIndex);
}

MasteryProgress RunDataManager::GetLevelAndFractionForMastery(int64_t total, const List<Ref<MasteryLevelRef>>& levels) {
    const auto isAhead = [&](Ref<MasteryLevelRef> level) { return level->requiredPoints > total; };
    const int32_t level = std::ranges::find_if(levels, isAhead) - levels.begin();
    if (level == levels.Count()) return {level, 1};
    const int64_t from = level > 0 ? levels[level - 1]->requiredPoints : 0, to = levels[level]->requiredPoints;
    return {level, Clamp01(float(total - from) / float(to - from))};
}

MasteryProgress RunDataManager::GetLevelAndFractionForMastery(int64_t total) const {
    if (!masteryProgression) return {0, 1};
    return GetLevelAndFractionForMastery(total, masteryProgression->masteryLevels);
}

int32_t RunDataManager::maxMasteryLevel() const {
    return masteryProgression ? masteryProgression->masteryLevels.Count() : 0;
}

bool RunDataManager::WillGetNewLevelFor(int64_t amount) const {
    return GetLevelAndFractionForMastery(totalMastery + amount).level > currentMasteryLevel();
}

int32_t RunDataManager::CalculateMasteryForRoomCompletion() const {
    if (isLastRoom()) return 0; // there is nothing left to use an ability on
    return Random::Range(roomRef->masteryGainMin, std::max(roomRef->masteryGainMin, roomRef->masteryGainMax) + 1);
}

Ref<AbilityLevelRef> RunDataManager::ReplaceAbilityLevel(Ref<AbilityLevelRef> level) {
    const auto last = std::ranges::find(chosenAbilitiesLevels, level->ability, &AbilityLevelRef::ability);
    const Ref<AbilityLevelRef> replaced = last == chosenAbilitiesLevels.end() ? nullptr : *last;
    if (level->order != (replaced ? replaced->order + 1 : 1))
        throw InvalidOperationException(Format("{0} doesn't follow the last level of its ability.", level->id));
    chosenAbilitiesLevels.Remove(replaced);
    chosenAbilitiesLevels.Add(level);
    declinedAbilities.Clear();
    return replaced;
}

Ref<AllAbilitiesRef> RunDataManager::GetAllAbilitiesRefForCurrentMasteryLevel() const {
    return availableMasterLevelsForAllAbilities.Contains(currentMasteryLevel()) ? allAbilitiesRef : nullptr;
}

void RunDataManager::RemoveCurrentMasteryLevelFromAvailableForAllAbilities() {
    availableMasterLevelsForAllAbilities.Remove(currentMasteryLevel());
}

bool RunDataManager::HandleModifierUsage(Ref<ModifierRef> modifier, int32_t limit) {
    const int32_t* count = modifiersUsage.Find(modifier);
    if ((count ? *count : 0) >= limit) return false;
    modifiersUsage.GetOrAdd(modifier)++;
    return true;
}

float RunDataManager::GetModifierData(const String& name, float defaultValue) const {
    const float* value = modifiersData.Find(name);
    return value ? *value : defaultValue;
}

void RunDataManager::ChangeArmorPoints(int32_t amount, std::optional<int32_t> cap) {
    const int64_t points = std::max<int64_t>(0, int64_t{armorPoints} + amount);
    armorPoints = std::min<int64_t>(points, cap.value_or(std::numeric_limits<int32_t>::max()));
}

Ref<WeaponRef> RunDataManager::GetDefaultWeaponWithRarity(int32_t rarityStars) const {
    List<String> ids;
    for (const Ref<WeaponRef> variant : defaultWeaponSkin->weaponVariants) {
        if (variant->rarityRef->rarityStars == rarityStars) return variant;
        ids.Add(variant->id.id);
    }
    throw InvalidOperationException(
        Format("Cannot find weapon with rarity {0} in weaponVariants of WeaponSkinRef '{1}'; weaponVariants = {2}",
            rarityStars, defaultWeaponSkin->id, String::Join(",", ids)));
}

List<AmmoState> RunDataManager::CreateAmmoStates(const IReference& reference) {
    const List<Ref<AmmoRef>>& records = reference.GetAll<AmmoRef>();
    List<AmmoState> states;
    for (const AmmoTypes type : {AmmoTypes::Base, AmmoTypes::Light, AmmoTypes::Heavy, AmmoTypes::Special}) {
        AmmoState& state = states.Add({});
        if (type != AmmoTypes::Base) state.amount = 0;
        const auto record = std::ranges::find(records, type, &AmmoRef::ammoType);
        if (record == records.end()) continue;
        state.ammoRef = *record;
        state.maxAmount = state.ammoRef->maxAmount;
        const double initial = double{state.ammoRef->initialAmountPercent} * state.maxAmount / 100;
        if (state.amount) state.amount = ToIntegerLimited<int32_t>(RoundToEven(initial));
    }
    return states;
}

void RunDataManager::AddEnemyKillInfo(EnemyKillInfo kill) {
    kill.timeMs = timeInRoomMs();
    enemyKillInfos.Add(std::move(kill));
}

} // namespace Gameplay
