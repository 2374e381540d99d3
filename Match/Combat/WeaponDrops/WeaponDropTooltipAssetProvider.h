#pragma once
#include "Assets/IAssetProvider.h"
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Reference/Reference.h"
#include "Types/Color.h"

namespace Gameplay {

// How the HUD shows a weapon on the ground. The assets at these paths are loaded.
struct WeaponDropTooltipAssets {
    String icon, iconStroke, ammoIcon;
    Color color;                                         // of its rarity
    String elementalIcon, weaponElementalDropPrefabPath; // absent without an element
};
DESCRIBED(WeaponDropTooltipAssets)

// Loads the pictures of all weapons while a room loads, so that a drop in a fight costs no frame. It is a service of
// the run's scope.
class WeaponDropTooltipAssetProvider {
public:
    WeaponDropTooltipAssetProvider(std::shared_ptr<IReference> reference,
        std::shared_ptr<Kvd::Features::DLC::Providers::IAssetProvider> assetProvider)
        : _reference(std::move(reference)), _assetProvider(std::move(assetProvider)) {}

    // Fails with the error of the first load that fails.
    Async<> PrepareAssetsAsync(CancellationToken token);
    // Throws for a weapon that has not been prepared.
    const WeaponDropTooltipAssets& Get(Ref<WeaponRef> weapon) const;
    void Cleanup() { _assetsDict.Clear(); }

private:
    const std::shared_ptr<IReference> _reference;
    const std::shared_ptr<Kvd::Features::DLC::Providers::IAssetProvider> _assetProvider;
    Map<Ref<WeaponRef>, WeaponDropTooltipAssets> _assetsDict;
};

} // namespace Gameplay
