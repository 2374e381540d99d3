#include "DamageCheck/DamageCheckMatch.h"

#include "DamageCheck/ModifiersCollector.h"
#include "Files/Guid.h"
#include "Portable/Math.h"
#include "Records/Abilities.h"
#include "Records/Campaign.h"
#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Records/Heroes.h"
#include "Records/Maps.h"
#include "Records/Rooms.h"
#include "Records/Talents.h"
#include "Records/Weapons.h"

namespace Kvd::Features::DPSChecking {

using Equipment::Rules::EquipmentRules;
using ::Gameplay::GameplayOptions;

namespace {

constexpr std::string_view MapDisplayName = "DPS_Checker";

Ref<MapRef> FindCheckerMap(const IReference& reference) {
    for (const Ref<MapRef> map : reference.GetAll<MapRef>())
        if (map->displayName == MapDisplayName) return map;
    throw InvalidDataException("There is no map named " + String(MapDisplayName) + ".");
}

// Returns the length of the list for a level that is not in it.
template<class Level> int32_t GetLevelIndex(const List<Ref<Level>>& levels, Ref<Level> level) {
    return static_cast<int32_t>(std::ranges::find(levels, level) - levels.begin());
}

int32_t GetTalentsCount(auto talent) {
    int32_t count = 0;
    for (; talent; talent = talent->parentTalentRef) count++;
    return count;
}

// Item percentages scale the items' flat stats only; modifiers scale everything.
OutfitSummary CreateOutfitSummary(
    const DPSCheckingConfig& config, PlayRules& rules, const Equipment::Rules::ModifiersSummary& buffer) {
    const auto sum = [&](Ref<EquipmentStatTypeRef> type) {
        int32_t value = 0;
        for (const auto& [item, fusionLevel, upgradeLevel] : config.GetEquipmentItemInfos())
            value += rules.Get<EquipmentRules>().GetStatValue(item, fusionLevel, upgradeLevel, type);
        return value;
    };
    const auto total = [&](float multiplier, auto percent, auto flat, int32_t base, int32_t bonus) -> float {
        return Math::RoundToInt(multiplier * ((100 + sum(percent)) * 0.01f * sum(flat) + base + bonus));
    };
    const EquipmentStatTypesRef& types = *rules.configRef.equipmentConfig->statTypesRef;
    const HeroStatsRef& hero = *config.hero->statsRef;
    return {total(buffer.ATTmult, types.attackPercent, types.attack, hero.attack, buffer.bonudAttack),
        total(buffer.HPmult, types.healthPercent, types.health, hero.hp, buffer.bonusHP), hero.speedForward,
        rules.configRef.gameplayCommonRef->denominatorByDamage};
}

void DescribeHero(GameplayOptions& options, const DPSCheckingConfig& config) {
    const HeroRef& hero = *config.hero;
    options.heroInfo = {config.hero, GetLevelIndex(hero.levelsRefs, config.heroLevel),
        GetLevelIndex(hero.evolutionRefs, config.heroEvolution), GetTalentsCount(config.heroTalent)};
    options.playerInfo = {1, GetTalentsCount(config.playerTalent)};
    options.startingXP = 10;
    options.skills = hero.skillRefs.Clone();
    options.weaponsData.sidearmRef = config.weapon;
    options.overrideElementalDamageTag = config.elementalDamageTag;
    for (const Ref<AbilityLevelRef> level : config.abilityLevels)
        if (level) options.abilities.Add(level);
    options.giveAbilitiesAtStartNumber = config.giveAbilitiesAtStartNumber;
}

} // namespace

EquipmentData CreateEquipmentData(const DPSCheckingConfig& config, PlayRules& rules) {
    ModifiersCollector collector(rules.Get<EquipmentRules>(), config);
    OutfitSummary summary = CreateOutfitSummary(config, rules, collector.summaryBuffer);
    if (config.overrideAttackTotal) summary.attackTotal = config.attackTotal;
    return {.outfitSummary = summary, .perkModifiers = std::move(collector.modifiers)};
}

GameplayOptions CreateOptions(const DPSCheckingConfig& config, PlayRules& rules,
    const Gameplay::BlendShapes::Runtime::BlendShapesProvider& blendShapes) {
    const IReference& reference = *rules.reference;
    const GameplayCommonRef& common = *rules.configRef.gameplayCommonRef;
    const Ref<RoomRef> room = reference.Get<RoomRef>(EntityRefId("room_test"));
    GameplayOptions options;
    options.runId = NewGuid();
    options.part = ::Gameplay::GameplayState::Part::Test;
    options.regionRef = room->region;
    options.roomRefs.Add(room);
    options.mapRefs.Add(FindCheckerMap(reference));
    options.mutators = options.regionRef->mutators.Clone();
    options.gameplayType = options.regionRef->gameplayType;
    options.rerollAbilitiesLimit = options.regionRef->rerollAbilitiesLimit;

    DescribeHero(options, config);
    options.equipmentData = CreateEquipmentData(config, rules);
    for (const auto& [item, fusionLevel, upgradeLevel] : config.GetEquipmentItemInfos()) {
        const auto* weights = blendShapes.GetBlendShapesFor(config.hero, item);
        options.equipmentInfos.Add(
            {item, config.hero->visualRef->femaleHands ? item->gameplayPrefabFemale : item->gameplayPrefabMale,
                weights ? weights->Clone() : nullptr, upgradeLevel, fusionLevel});
    }
    for (const Ref<AbilityRef> ability : reference.GetAll<AbilityRef>()) options.availableAbilities.Add(ability->id);
    options.reviveData = {
        true, common.reviveCommon, common.reviveSuper, common.reviveForAds, common.reviveForSubscription};
    options.allAbilitiesRef = common.allAbilitiesForAds;

    options.testStaticBotInfos.Add({config.bot, config.elementalShield});
    options.requiredPowerAdaptCoef = config.regionPower;
    options.gameplayCoeffs = config.gameplayCoeffs;
    return options;
}

} // namespace Kvd::Features::DPSChecking
