#pragma once
#include "Combat/WeaponDrops/WeaponDropData.h"
#include "Combat/WeaponDrops/WeaponDropTooltipAssetProvider.h"
#include "Core/Contexts.h"
#include "Shell/WeaponStats/WeaponStatViewModel.h"

namespace Gameplay {

// The weapon that the hero would take now. It is made anew when that weapon or the hero's weapons change.
class WeaponDropViewModel final : public Kvd::Mvvm::IVersioned {
public:
    WeaponDropViewModel(Contexts& contexts, GameEntity drop);

    int32_t version() const override { return 0; }

    void Take();
    String ammoStock() const; // of the hero, for this weapon

    Ref<WeaponRef> weaponRef;
    WeaponDropTooltipAssets assets;
    bool hasElement = false;
    bool isBetter = false, isWorse = false; // in rarity than the weapon that it would replace
    bool needsSubscription = false;
    const std::shared_ptr<WeaponStatsViewModel> comparison = std::make_shared<WeaponStatsViewModel>();

private:
    Contexts& _contexts;
    const GameEntity _drop;
};
DESCRIBED(WeaponDropViewModel)

} // namespace Gameplay
