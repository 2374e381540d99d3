#pragma once
#include "Current/Equipment.h"
#include "Current/Heroes.h"
#include "Rules/PlayRules.h"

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
    Ref<HeroRef> heroRef;
    int32_t heroLevelIndex = 0, evolutionIndex = 0;
    PlayerProfileEquipmentSlotData slot1, slot2, slot3, slot4, slot5, slot6;
};
DESCRIBED(PlayerProfileData)

} // namespace ServerProtocol::Datapackets

namespace Rules {

using ServerProtocol::Datapackets::PlayerProfileData;

class PlayerProfileRules {
public:
    explicit PlayerProfileRules(PlayRules& rules);

    // This player's own, without his id.
    PlayerProfileData GetPlayerProfileData() const;
    bool IsFeatureAvailable() const;

private:
    ServerProtocol::Datapackets::PlayerProfileEquipmentSlotData GetSlot(Ref<EquipmentSlotRef> slot) const;

    PlayRules& _rules;
    TrackedTable<Heroes::Rules::HeroState> _heroes;
    TrackedTable<Equipment::State::EquipmentSlotState> _slots;
    TrackedTable<Equipment::Rules::EquipmentItemState> _items;
};

} // namespace Rules

} // namespace Kvd::Features::PlayerProfile

using Kvd::Features::PlayerProfile::Rules::PlayerProfileRules;
