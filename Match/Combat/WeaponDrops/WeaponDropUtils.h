#pragma once
#include "Combat/WeaponDrops/WeaponDropData.h"
#include "Core/Contexts.h"

// What the rules and the HUD ask about weapons on the ground.
namespace Gameplay {

// The object of a weapon on the ground.
struct IWeaponDrop {
    virtual ~IWeaponDrop() = default;

    virtual const std::shared_ptr<WeaponDropData>& weaponDropData() const = 0;
};

// Returns the drop that the hero would take now, or none.
GameEntity GetHighlightedWeaponDrop(GameContext& game);
const WeaponDropData& GetDroppedWeaponData(GameEntity drop);
// Returns the data of a weapon at the player's power.
std::shared_ptr<WeaponDropData> MakeWeaponDropData(
    SingletonContext& singleton, std::shared_ptr<WeaponConfiguration> config);
// Returns the data of the weapon in the hero's hand.
std::shared_ptr<WeaponDropData> GetCurrentWeaponDropData(Contexts& contexts);

// Returns whether the drop is for subscribers, and the player could become one but is not.
bool NeedsSubscription(SingletonContext& singleton, const WeaponDropData& data);
// Deletes the drop and requests its weapon for the hero, or opens the subscription's offer. The drop stays while taking
// is disabled or the hero cannot switch weapons.
void TryToTakeWeaponDrop(Contexts& contexts, GameEntity drop);

// Returns the weapons in the character's slots, in order.
std::vector<Ref<WeaponRef>> GetEquippedWeaponRefs(GameContext& game, GameEntity character);
// Returns the first free slot; with all three taken the current one, but never the sidearm's.
WeaponSlot DetermineSlotToEquipWeapon(GameEntity character);
// Returns the weapon that the hero would give up for a drop, or none.
Ref<WeaponRef> GetWeaponRefInEquipTargetWeaponSlot(GameContext& game);
// Returns the skin that the player has brought for this group, or none.
Ref<WeaponSkinRef> FindSkinOfGroup(const RunDataManager& run, Ref<WeaponGroupRef> group);
// Returns the drop for this group in this rarity, or none.
Ref<WeaponDropItemRef> FindDropOfGroup(
    SingletonContext& singleton, Ref<WeaponGroupRef> group, Ref<WeaponRarityRef> rarity);

} // namespace Gameplay
