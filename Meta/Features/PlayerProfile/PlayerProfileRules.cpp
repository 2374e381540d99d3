#include "PlayerProfile/PlayerProfileRules.h"

#include "Current/GameState.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/Equipment.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Server/OfflineServer/OfflineServerHandlers.h"

namespace Kvd::Features::PlayerProfile {

namespace ServerProtocol::Datapackets {

DESCRIBE(PlayerProfileEquipmentSlotData, FIELDS(slotRef, itemRef, fusionLevelIndex, upgradeLevelIndex))
DESCRIBE(PlayerProfileData, FIELDS(playerId, playerExp, playerName, isMaskVisibleOnHero, heroRef, heroLevelIndex,
                                evolutionIndex, slot1, slot2, slot3, slot4, slot5, slot6))

} // namespace ServerProtocol::Datapackets

using namespace ServerProtocol::Datapackets;

namespace {

struct PlayerProfileDataParametersDto {
    String playerId;
};
DESCRIBED(PlayerProfileDataParametersDto)
DESCRIBE(PlayerProfileDataParametersDto, FIELDS(playerId))

enum class Status : int32_t { OK, PlayerNotFound, FeatureUnavailable };
DESCRIBED(Status)
DESCRIBE(Status, VALUES(OK, PlayerNotFound, FeatureUnavailable))

struct PlayerProfileResponse {
    Status status{};
    PlayerProfileData profile;
};
DESCRIBED(PlayerProfileResponse)
DESCRIBE(PlayerProfileResponse, FIELDS(status, profile))

const MetaFeature<PlayerProfileRules> playerProfileFeature;

// Who plays alone sees himself in everybody.
const OfflineServerHandlers handlers([](OfflineServer& server) {
    server.handlers.Add<PlayerProfileDataParametersDto>("profile", [](PlayRules& rules, const auto& parameters) {
        PlayerProfileResponse answer{.profile = rules.Get<PlayerProfileRules>().GetPlayerProfileData()};
        answer.profile.playerId = parameters.playerId;
        return answer;
    });
});

} // namespace

namespace Rules {

PlayerProfileRules::PlayerProfileRules(PlayRules& rules)
    : _rules(rules), _heroes(rules.state), _slots(rules.state), _items(rules.state) {}

PlayerProfileData PlayerProfileRules::GetPlayerProfileData() const {
    const GameState& state = *_rules.gameState;
    PlayerProfileData profile{.playerExp = _rules.Get<PlayerLevelRules>().GetExp(),
        .playerName = state.nickname,
        .isMaskVisibleOnHero = !state.equipmentCommonState.hideHeroModelMask};
    if (const auto hero = _heroes.Find(state.heroesState.equippedHeroId)) {
        profile.heroRef = hero->heroRef;
        profile.heroLevelIndex = hero->levelIndex;
        profile.evolutionIndex = hero->evolutionIndex;
    }
    const EquipmentConfigRef& config = *_rules.configRef.equipmentConfig;
    profile.slot1 = GetSlot(config.slot1);
    profile.slot2 = GetSlot(config.slot2);
    profile.slot3 = GetSlot(config.slot3);
    profile.slot4 = GetSlot(config.slot4);
    profile.slot5 = GetSlot(config.slot5);
    profile.slot6 = GetSlot(config.slot6);
    return profile;
}

PlayerProfileEquipmentSlotData PlayerProfileRules::GetSlot(Ref<EquipmentSlotRef> slot) const {
    const auto& content = _slots.GetOrDefault(&Equipment::State::EquipmentSlotState::slotRef, slot).equipmentId;
    const auto item = content ? _items.Find(*content) : Tracked<Equipment::Rules::EquipmentItemState>();
    if (!item) return {slot};
    return {slot, item->itemRef, item->fusionLevelIndex, item->upgradeLevelIndex};
}

bool PlayerProfileRules::IsFeatureAvailable() const {
    return _rules.Get<FeaturesBlockerRules>().IsUnlocked(_rules.configRef.playerProfileConfigRef);
}

} // namespace Rules

} // namespace Kvd::Features::PlayerProfile
