#pragma once
#include "Core/Components/RoomEvents.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "RecordHelpers/WeaponStatData.h"
#include "Types/Color.h"

namespace Gameplay {

// Returns transparent black for a code that is no HTML colour.
Color ParseColorString(Ref<ColorRef> color);
// Returns the looks of the weapon's element, or none.
Ref<VisualDamageTagRef> FindElementalVisual(const WeaponRef& weapon);

} // namespace Gameplay

namespace Kvd::Features::Gameplay::Drop::Presentation {

// A weapon on the ground.
struct IWeaponDropData : WeaponStatData {
    // A new weapon, with a full clip.
    IWeaponDropData(
        std::shared_ptr<WeaponConfiguration> config, float powerMultiplier, const WeaponsConfigRef& weapons);

    Ref<WeaponRef> weaponRef() const { return weaponConfig->weaponRef; }
    int32_t stars() const { return weaponRef()->rarityRef->rarityStars; }
    Color colorFx() const { return ParseColorString(weaponRef()->rarityRef->colorFx); }
    Color colorOutline() const { return ParseColorString(weaponRef()->rarityRef->colorOutline); }

    std::shared_ptr<WeaponConfiguration> weaponConfig;
    int32_t clipSize, ammoAmount;
    bool isNewWeapon = true; // false for one that the player has put away
    DropItemTakeType takeType = DropItemTakeType::Free;
    Handle<SceneObject> dropPointTransform; // its stand in a weapons room, or none
};
using WeaponDropData = IWeaponDropData;

} // namespace Kvd::Features::Gameplay::Drop::Presentation

using Kvd::Features::Gameplay::Drop::Presentation::WeaponDropData;
