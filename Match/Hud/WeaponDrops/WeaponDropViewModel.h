#pragma once
#include "Combat/WeaponDrops/WeaponDropData.h"
#include "Combat/WeaponDrops/WeaponDropTooltipAssetProvider.h"
#include "Core/Contexts.h"
#include "Mvvm/ViewModelCollection.h"

namespace Gameplay {

// One stat of a weapon on the ground, compared with the weapon in hand.
struct WeaponDropStatViewModel final : Kvd::Mvvm::IVersioned {
    WeaponDropStatViewModel(Ref<VisualStatRef> stat, const WeaponDropData& dropped, const WeaponDropData& current);

    int32_t version() const override { return 0; }

    Ref<VisualStatRef> statRef;
    String value, difference;                    // the difference is empty for equal values
    float valueRatio = 0, currentValueRatio = 0; // from 0 to 1, within the range of all weapons
    bool isBetter = false;
};
DESCRIBED(WeaponDropStatViewModel)

// The weapon that the hero would take now. It is made anew when that weapon or the hero's weapons change.
class WeaponDropViewModel final : public Kvd::Mvvm::IVersioned {
public:
    WeaponDropViewModel(Contexts& contexts, GameEntity drop);

    int32_t version() const override { return 0; }

    void Take();

    Ref<WeaponRef> weaponRef;
    WeaponDropTooltipAssets assets;
    bool hasElement = false;
    String ammoStock;                       // of the hero, for this weapon
    bool isBetter = false, isWorse = false; // in rarity than the weapon that it would replace
    bool needsSubscription = false;
    std::shared_ptr<Kvd::Mvvm::ViewModelCollection<std::shared_ptr<WeaponDropStatViewModel>>> stats;

private:
    Contexts& _contexts;
    const GameEntity _drop;
};
DESCRIBED(WeaponDropViewModel)

} // namespace Gameplay
