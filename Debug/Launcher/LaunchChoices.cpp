#include "Launcher/LaunchChoices.h"

#include "Files/Guid.h"
#include "Records/Abilities.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Drops.h"
#include "Records/GameConfig.h"
#include "Records/Heroes.h"
#include "Records/HordeEvents.h"
#include "Records/Rooms.h"
#include "Records/Weapons.h"
#include "Rooms/Generator/HumanReadableSeed.h"
#include "Types/Random.h"

namespace Roomfall {

using Gameplay::GameplayOptions;
using RunPart = Gameplay::GameplayState::Part;

namespace {

template<class T> T DrawOr(const List<T>& items, T fallback) {
    return items.IsEmpty() ? fallback : items[Random::Range(0, items.Count())];
}

void ChooseRooms(GameplayOptions& options, const LaunchChoices& choices, const IReference& reference) {
    const RegionRef& region = *choices.region;
    if (choices.map) {
        options.part = RunPart::Test;
        options.roomRefs.Add(reference.Get<RoomRef>(EntityRefId("room_test")));
        options.mapRefs.Add(choices.map);
    } else {
        options.part = region.gameplayType == GameplayType::Tutorial ? RunPart::Tutorial : RunPart::Common;
        options.roomRefs = region.rooms.Clone();
        for (const Ref<RoomRef> room : region.rooms) options.mapRefs.Add(DrawOr(room->mapRefs, {}));
    }
    const int32_t first = std::max(0, std::min(choices.roomIndex, options.mapRefs.Count() - 1));
    options.roomIndex = first;
    for (const Ref<RoomRef> room : region.rooms)
        options.scenarioRefs.Add(DrawOr(room->scenarioIds, room->tutorialScenario));
    if (!choices.scenario) return;
    if (region.rooms.IsEmpty()) options.scenarioRefs.Add({});
    options.scenarioRefs[first] = choices.scenario;
}

WeaponsData ChooseWeapons(const LaunchChoices& choices, RunPart part, const WeaponsConfigRef& config) {
    WeaponsData weapons{choices.weapon ? choices.weapon : config.initialEquippedWeaponSkinRef->weaponVariants[0]};
    const auto equip = [&](Ref<WeaponSkinRef> skin) {
        weapons.weaponGameplayDatas.Set(skin, {skin->weaponPerkRefs.Clone(), skin->rarityRef});
    };
    if (choices.hordeEvent || (!choices.weapon && part == RunPart::Common))
        for (const Ref<WeaponsCategoryRef> category : config.categories)
            for (const Ref<WeaponGroupRef> group : category->weaponGroups)
                if (category != config.sidearmCategory) equip(group->skins[0]);
    equip(weapons.sidearmRef->weaponSkinRef);
    return weapons;
}

void EquipPlayer(GameplayOptions& options, const LaunchChoices& choices, const IReference& reference) {
    constexpr float health = 200;
    const GameConfigRef& config = *reference.GetAll<GameConfigRef>()[0];
    const GameplayCommonRef& common = *config.gameplayCommonRef;
    options.heroInfo.heroRef = choices.hero;
    options.skills = choices.hero->skillRefs.Clone();
    options.equipmentData.outfitSummary = {
        float(common.allAttackForDebugInit), health, choices.hero->statsRef->speedForward, common.denominatorByDamage};
    options.equipmentData.grenadeRef = choices.grenade;
    options.weaponsData = ChooseWeapons(choices, options.part, *config.weaponsConfigRef);
    options.reviveData = {
        true, common.reviveCommon, common.reviveSuper, common.reviveForAds, common.reviveForSubscription};
    for (const Ref<AbilityRef> ability : reference.GetAll<AbilityRef>()) options.availableAbilities.Add(ability->id);
}

} // namespace

GameplayOptions GetGamePlayOptions(const LaunchChoices& choices, const IReference& reference) {
    using Features::Gameplay::LevelGenerator::Core::HumanReadableSeed;
    if (!choices.hero || !choices.region) throw InvalidDataException("A run needs a hero and a region.");
    GameplayOptions options;
    options.runId = NewGuid();
    options.gameplaySeed = Random::Range(0, std::numeric_limits<int32_t>::max());
    options.regionRef = choices.region;
    options.elementalDamageTagRef = choices.region->GetDefaultElementalDamageTagRef();
    options.gameplayType = choices.region->gameplayType;
    ChooseRooms(options, choices, reference);
    EquipPlayer(options, choices, reference);

    options.environment = choices.environment;
    options.hazards = choices.hazards;
    if (choices.mutator) options.mutators.Add(choices.mutator);
    for (const Ref<MutatorRef> mutator : choices.region->mutators) options.mutators.Add(mutator);
    if (choices.generator == GeneratorType::FromSeed)
        options.overrideLevelSeed = HumanReadableSeed::ToInt(choices.levelSeed);
    if (choices.generator == GeneratorType::FromSnapshot) options.snapshot = choices.snapshot;
    if (options.gameplayType == GameplayType::HordeEvent) options.hordeEventDifficultyId.emplace();
    options.roomItemsDrops =
        (choices.hordeEvent ? choices.hordeEvent->roomItemsDrops : choices.region->roomItemsDrops).Clone();
    for (int32_t i = 0; i < choices.testBotCount; i++) options.testBotInfos.Add({choices.testBot});
    for (int32_t i = 0; i < choices.testStaticBotCount; i++) options.testStaticBotInfos.Add({choices.testBot});
    return options;
}

DropCounters GetDropCounters(const GameplayOptions& options, const IReference& reference) {
    const std::pair position{options.regionRef->orderN, options.roomIndex.value_or(0) + 1};
    DropCounters counters;
    for (const Ref<DropCounterRef> counter : reference.GetAll<DropCounterRef>())
        if ((static_cast<int32_t>(counter->gameplayType) & static_cast<int32_t>(options.gameplayType)) &&
            position >= std::pair(counter->regionMin->orderN, counter->roomMin) &&
            position <= std::pair(counter->regionMax->orderN, counter->roomMax))
            counters.Set(counter, {});
    return counters;
}

} // namespace Roomfall
