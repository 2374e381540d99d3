#pragma once
#include "Rules/PlayRules.h"
#include "Rules/Runs/Loadout.h"

namespace Kvd::Features::PlayerProfile {

namespace ServerProtocol::Datapackets {

struct PlayerProfileEquipmentSlotData {
    Ref<EquipmentSlotRef> slotRef;
    Ref<EquipmentItemRef> itemRef; // none in an empty slot
    int32_t fusionLevelIndex = 0, upgradeLevelIndex = 0;
};
DESCRIBED(PlayerProfileEquipmentSlotData)

// What others may see of a player.
struct PlayerProfileData {
    String playerId;
    int32_t playerExp = 0;
    String playerName;
    bool isMaskVisibleOnHero = false;
    OutfitSummary outfitSummary;
    Ref<HeroRef> heroRef;
    int32_t heroLevelIndex = 0, evolutionIndex = 0;
    PlayerProfileEquipmentSlotData slot1, slot2, slot3, slot4, slot5, slot6;
    Set<Ref<EquipmentSetRef>> activeSets;
    Set<Ref<EquipmentSetBonusRef>> activeSetBonuses; // a bonus may be active while its set is not
};
DESCRIBED(PlayerProfileData)

struct PlayerProfileDataParametersDto {
    String playerId;
};
DESCRIBED(PlayerProfileDataParametersDto)

enum class Status : int32_t { OK, PlayerNotFound, FeatureUnavailable };
DESCRIBED(Status)

struct PlayerProfileResponse {
    Status status{};
    PlayerProfileData profile; // valid with OK
};
DESCRIBED(PlayerProfileResponse)

constexpr const char* ProfileCommand = "profile";

} // namespace ServerProtocol::Datapackets

namespace Rules {

using ServerProtocol::Datapackets::PlayerProfileData;

class PlayerProfileRules {
public:
    explicit PlayerProfileRules(PlayRules& rules) : _rules(rules) {}

    // Returns the local player's profile, without the player id.
    PlayerProfileData GetPlayerProfileData() const;
    bool IsFeatureAvailable() const;

private:
    ServerProtocol::Datapackets::PlayerProfileEquipmentSlotData GetSlot(Ref<EquipmentSlotRef> slot) const;

    PlayRules& _rules;
};

} // namespace Rules

} // namespace Kvd::Features::PlayerProfile

using Kvd::Features::PlayerProfile::Rules::PlayerProfileRules;
using Kvd::Features::PlayerProfile::ServerProtocol::Datapackets::PlayerProfileData;
