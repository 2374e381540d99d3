#pragma once
#include "Core/Vfx/VfxEntityFactory.h"
#include "Scene/Component.h"

namespace Kvd::Features::Gameplay::Vfx::Presentation {

// Plays the effects that the clips of first-person hands ask for with the event PlayVFX. Stands on the hands.
class VFXPlayer final : public Component {
public:
    Handle<SceneObject> offsetTransform;
    // Where the effect stays; with neither it follows the offset transform.
    bool playInWorld = false, playInCamera = false;

    void Init(const VfxEntityFactory& vfxEntityFactory, Handle<SceneObject> cameraTransform);
    // The name is that of a template in Effects/.
    void PlayVFX(const String& fxName) const;

private:
    std::optional<VfxEntityFactory> _vfxEntityFactory;
    Handle<SceneObject> _cameraTransform;
};
DESCRIBED(VFXPlayer)

} // namespace Kvd::Features::Gameplay::Vfx::Presentation
