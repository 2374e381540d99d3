#include "PlayerProfile/PlayerProfileRules.h"

#include "Current/GameState.h"
#include "Equipment/EquipmentRules.h"
#include "Heroes/HeroesRules.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Server/OfflineServer/OfflineServerHandlers.h"

namespace Kvd::Features::PlayerProfile {

namespace ServerProtocol::Datapackets {

DESCRIBE(PlayerProfileEquipmentSlotData, FIELDS(slotRef, itemRef, fusionLevelIndex, upgradeLevelIndex))
DESCRIBE(PlayerProfileData,
    FIELDS(playerId, playerExp, playerName, isMaskVisibleOnHero, outfitSummary, heroRef, heroLevelIndex, evolutionIndex,
        slot1, slot2, slot3, slot4, slot5, slot6, activeSets, activeSetBonuses))
DESCRIBE(PlayerProfileDataParametersDto, FIELDS(playerId))
DESCRIBE(Status, VALUES(OK, PlayerNotFound, FeatureUnavailable))
DESCRIBE(PlayerProfileResponse, FIELDS(status, profile))

} // namespace ServerProtocol::Datapackets

using namespace ServerProtocol::Datapackets;

static const MetaFeature<PlayerProfileRules> playerProfileFeature;

// Offline, every id answers with the local player's profile.
static const OfflineServerHandlers handlers([](OfflineServer& server) {
    server.handlers.Add<PlayerProfileDataParametersDto>(ProfileCommand, [](PlayRules& rules, const auto& parameters) {
        PlayerProfileResponse answer{.profile = rules.Get<PlayerProfileRules>().GetPlayerProfileData()};
        answer.profile.playerId = parameters.playerId;
        return answer;
    });
});

namespace Rules {

PlayerProfileData PlayerProfileRules::GetPlayerProfileData() const {
    const auto& equipment = _rules.Get<EquipmentRules>();
    const auto& heroes = _rules.Get<HeroesRules>();
    const HeroId hero = heroes.GetEquippedHero();
    const EquipmentConfigRef& config = *equipment.GetConfigRef();
    PlayerProfileData profile{.playerExp = _rules.Get<PlayerLevelRules>().GetExp(),
        .playerName = _rules.gameState->nickname,
        .isMaskVisibleOnHero = equipment.IsMaskVisibleOnHeroModel(),
        .outfitSummary = equipment.GetOutfitSummary(),
        .heroRef = heroes.GetHeroRef(hero),
        .heroLevelIndex = heroes.GetLevelIndex(hero),
        .evolutionIndex = heroes.GetEvolutionIndex(hero),
        .slot1 = GetSlot(config.slot1),
        .slot2 = GetSlot(config.slot2),
        .slot3 = GetSlot(config.slot3),
        .slot4 = GetSlot(config.slot4),
        .slot5 = GetSlot(config.slot5),
        .slot6 = GetSlot(config.slot6)};
    for (const auto& slot :
        {profile.slot1, profile.slot2, profile.slot3, profile.slot4, profile.slot5, profile.slot6}) {
        const Ref<EquipmentSetRef> set = slot.itemRef ? slot.itemRef->equipmentSetRef : nullptr;
        if (!set) continue;
        if (equipment.IsSetActive(set)) profile.activeSets.Add(set);
        for (const Ref<EquipmentSetBonusRef> bonus : set->bonusRefs)
            if (equipment.IsSetBonusActive(bonus)) profile.activeSetBonuses.Add(bonus);
    }
    return profile;
}

PlayerProfileEquipmentSlotData PlayerProfileRules::GetSlot(Ref<EquipmentSlotRef> slot) const {
    const auto& equipment = _rules.Get<EquipmentRules>();
    const std::optional<EquipmentId> item = equipment.GetSlotContent(equipment.GetEquipmentSlotId(slot));
    if (!item) return {slot};
    return {
        slot, equipment.GetItemRef(*item), equipment.GetFusionLevelIndex(*item), equipment.GetUpgradeLevelIndex(*item)};
}

bool PlayerProfileRules::IsFeatureAvailable() const {
    return _rules.Get<FeaturesBlockerRules>().IsUnlocked(_rules.configRef.playerProfileConfigRef);
}

} // namespace Rules

} // namespace Kvd::Features::PlayerProfile
