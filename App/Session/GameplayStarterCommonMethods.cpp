#include "Session/GameplayStarterCommonMethods.h"

#include "Equipment/EquipmentRules.h"
#include "Files/Guid.h"
#include "Heroes/HeroesRules.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/Armory.h"
#include "Records/Challenges.h"
#include "Records/Rooms.h"
#include "Records/Weapons.h"
#include "Regions/RegionsRules.h"
#include "Talents/HeroTalentsRules.h"
#include "Talents/PlayerTalentsRules.h"
#include "Types/Random.h"

namespace Kvd::Meta::GameplayStarterCommonMethods {

namespace {

int32_t CountPurchased(const auto& rules, const auto& talents) {
    return static_cast<int32_t>(std::ranges::count_if(talents, [&](auto id) { return rules.IsTalentPurchased(id); }));
}

} // namespace

String GenerateRunId() { return "offline_" + NewGuid(); }

List<Ref<MapRef>> GetMapRefs(Ref<RegionRef> region) {
    List<Ref<MapRef>> maps;
    for (const Ref<RoomRef> room : region->rooms)
        maps.Add(room->mapRefs.IsEmpty() ? Ref<MapRef>() : room->mapRefs[Random::Range(0, room->mapRefs.Count())]);
    return maps;
}

HeroInfo GetHeroInfo(PlayRules& rules) {
    const auto& heroes = rules.Get<HeroesRules>();
    const auto& talents = rules.Get<HeroTalentsRules>();
    const HeroId hero = heroes.GetEquippedHero();
    return {heroes.GetHeroRef(hero), heroes.GetLevelIndex(hero), heroes.GetEvolutionIndex(hero),
        CountPurchased(talents, talents.GetAllHeroTalents(hero))};
}

PlayerInfo GetPlayerInfo(PlayRules& rules) {
    const auto& talents = rules.Get<PlayerTalentsRules>();
    return {rules.Get<PlayerLevelRules>().GetLevelIndex(), CountPurchased(talents, talents.GetAllPlayerTalents())};
}

List<EquipmentInfo> GetEquipmentItemInfos(
    PlayRules& rules, const Features::Gameplay::BlendShapes::Runtime::BlendShapesProvider& blendShapes) {
    const auto& heroes = rules.Get<HeroesRules>();
    const auto& equipment = rules.Get<EquipmentRules>();
    const Ref<HeroRef> hero = heroes.GetHeroRef(heroes.GetEquippedHero());
    List<EquipmentInfo> infos;
    for (const EquipmentSlotId slot : equipment.GetEquipmentSlots()) {
        const std::optional<EquipmentId> id = equipment.GetSlotContent(slot);
        if (!id) continue;
        const Ref<EquipmentItemRef> item = equipment.GetItemRef(*id);
        EquipmentInfo info{.equipmentItemRef = item,
            .path = hero->visualRef->femaleHands ? item->gameplayPrefabFemale : item->gameplayPrefabMale,
            .upgradeLevelIndex = equipment.GetUpgradeLevelIndex(*id),
            .fusionLevelIndex = equipment.GetFusionLevelIndex(*id)};
        if (const auto* weights = blendShapes.GetBlendShapesFor(hero, item)) info.blendShapeWeights = weights->Clone();
        infos.Add(std::move(info));
    }
    return infos;
}

List<Ref<MutatorRef>> ConcatMutators(const List<Ref<MutatorRef>>& list, const List<Ref<MutatorRef>>& other) {
    List<Ref<MutatorRef>> all;
    all.AddRange(list);
    all.AddRange(other);
    return all;
}

void TryToOverrideWeaponsData(const List<Ref<MutatorRef>>& mutators, WeaponsData& weapons) {
    for (const Ref<MutatorRef> mutator : mutators) {
        if (!mutator->overrideWeaponRef) continue;
        weapons.weaponGameplayDatas.Remove(weapons.sidearmRef->weaponSkinRef);
        weapons.sidearmRef = mutator->overrideWeaponRef;
        const Ref<WeaponSkinRef> skin = weapons.sidearmRef->weaponSkinRef;
        if (!weapons.weaponGameplayDatas.Find(skin))
            weapons.weaponGameplayDatas.Set(skin, {skin->weaponPerkRefs.Clone(), skin->rarityRef});
    }
}

GameplayCoeffs CalculateGameplayCoeffs(Ref<RegionRef> region, PlayRules& rules) {
    const auto difficulty = rules.Get<RegionsRules>().GetRegionRelativeDifficulty(region);
    using Difficulty = std::remove_const_t<decltype(difficulty)>;
    switch (difficulty) {
    case Difficulty::Super: return {region->superHPCoeff, region->superATKCoeff};
    case Difficulty::Green: return {};
    case Difficulty::Orange: return {region->orangeHPCoeff, region->orangeATKCoeff};
    case Difficulty::Red: return {region->redHPCoeff, region->redATKCoeff};
    case Difficulty::Locked: break;
    }
    throw InvalidOperationException("Cannot calculate gameplay coeffs for locked region");
}

} // namespace Kvd::Meta::GameplayStarterCommonMethods
