/*
 * Describes the armory's windows to their views: each takes the Close action from the description
 * of ArmoryWindow and adds the one property that it shows.
 */
#include "Screens/Armory/ArmoryWindows.h"

namespace Kvd::Features::Armory::Presentation {

DESCRIBE(ArmoryWindow, BASE(Ibo::UI::IRootDialogNoRxViewModel) ACTIONS(Close))
DESCRIBE(WeaponSkinRarityUpgradeWindowViewModel, BASE(ArmoryWindow) PROPERTIES(weaponSkin))
DESCRIBE(WeaponSkinRarityPurchaseConfirmationWindowViewModel, BASE(ArmoryWindow) PROPERTIES(weaponRarity))
DESCRIBE(PerkListWindowViewModel, BASE(ArmoryWindow) PROPERTIES(weaponSkin))
DESCRIBE(PerkPurchaseWindowViewModel, BASE(ArmoryWindow) PROPERTIES(weaponPerk))

} // namespace Kvd::Features::Armory::Presentation
