#pragma once
#include "Assets/IAssetProvider.h"
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Reference/Reference.h"
#include "Types/Color.h"

namespace Engine {
class Sprite;
}

namespace Kvd::Features::Gameplay::Elemental::Runtime {

// How the HUD shows the shields of one element.
struct ElementalShieldAssets {
    Handle<Sprite> icon;
    Color color, echoColor;
};

// Finds the look of elemental shields. It is a service of the run's scope.
class ShieldAssetsProvider {
public:
    ShieldAssetsProvider(
        std::shared_ptr<IReference> reference, std::shared_ptr<DLC::Providers::IAssetProvider> assetProvider)
        : _reference(std::move(reference)), _assetProvider(std::move(assetProvider)) {}

    // Loads the assets of all elements, so that a faulty record fails while the room loads. Later calls do nothing.
    void PrepareAssets();
    // Returns the assets of an element's shield; throws when the element has none.
    const ElementalShieldAssets& GetUIAssets(Ref<ElementalDamageTagRef> tag);
    // Falls back to the visual for BotType::None.
    Ref<ElementalShieldVisualRef> GetVisualRef(BotType botType, Ref<ElementalDamageTagRef> tag) const;

private:
    const std::shared_ptr<IReference> _reference;
    const std::shared_ptr<DLC::Providers::IAssetProvider> _assetProvider;
    Map<Ref<ElementalDamageTagRef>, ElementalShieldAssets> _uiAssetsDict = nullptr;
};

} // namespace Kvd::Features::Gameplay::Elemental::Runtime

using Kvd::Features::Gameplay::Elemental::Runtime::ShieldAssetsProvider;
