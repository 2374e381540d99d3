#pragma once
#include "Bindings/IAssetProvider.h"
#include "Render/Renderer.h"
#include "Rules/Runs/Loadout.h"
#include "Streams/CompositeDisposable.h"

// Names the renderers of a hero's model that show his tattoo.
class HeroEquipment final : public Component {
public:
    String _tattooTextureName = "_Tattoo";
    List<Handle<Renderer>> _tattooRenderers;

    // Shows the texture as tattoo; without one, the renderers show again what they showed at first.
    void SetTattooTexture(const Handle<Texture>& texture) const;

private:
    // Throws unless each renderer has a material with that texture.
    void Awake() override;
};
DESCRIBED(HeroEquipment)

namespace Kvd::LandingScreen::EquipmentsHelper {

// Puts a piece of equipment on the model of a hero until the result is disposed. A path that ends in ".prefab" names a
// template, whose figures follow his bones of the same names; any other path names the texture of a tattoo. A failure
// is logged and thrown.
Disposable LoadAndAttachEquipment(SceneObject& hero, const EquipmentInfo& info, Mvvm::IAssetProvider& assets);

} // namespace Kvd::LandingScreen::EquipmentsHelper
