#include "Hud/WeaponDrops/WeaponDropViewModel.h"

#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Combat/Weapons/Ammo.h"
#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Weapons.h"
#include "Core/ServiceLocator.h"
#include "Records/Armory.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(WeaponDropViewModel, BASE(Kvd::Mvvm::IVersioned) PROPERTIES(weaponRef, assets, hasElement, ammoStock, isBetter,
                                  isWorse, needsSubscription, comparison) VOLATILE(ammoStock) ACTIONS(Take))

WeaponDropViewModel::WeaponDropViewModel(Contexts& contexts, GameEntity drop) : _contexts(contexts), _drop(drop) {
    const WeaponDropData& data = GetDroppedWeaponData(drop);
    weaponRef = data.weaponRef();
    assets = contexts.singleton.services().Resolve<WeaponDropTooltipAssetProvider>()->Get(weaponRef);
    needsSubscription = NeedsSubscription(contexts.singleton, data);
    hasElement = !assets.elementalIcon.IsNullOrEmpty();

    const Ref<WeaponRef> replaced = GetWeaponRefInEquipTargetWeaponSlot(contexts.game);
    isBetter = !replaced || data.stars() > replaced->rarityRef->rarityStars;
    isWorse = replaced && data.stars() < replaced->rarityRef->rarityStars;

    comparison->droppedWeapon(weaponRef, drop.Get<WeaponDropComponent>().weaponDrop->weaponDropData());
    const std::shared_ptr<WeaponDropData> current = GetCurrentWeaponDropData(contexts);
    comparison->currentWeapon(current->weaponRef(), current);
}

String WeaponDropViewModel::ammoStock() const {
    const AmmoState* stock = GetAmmoState(GetActiveCharacter(_contexts.game), weaponRef->ammoRef);
    return stock && stock->amount ? ToText(*stock->amount) : "∞";
}

void WeaponDropViewModel::Take() { TryToTakeWeaponDrop(_contexts, _drop); }

} // namespace Gameplay
