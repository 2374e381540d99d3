#include "Presentation/Vfx/VFXPlayer.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Vfx::Presentation {

DESCRIBE(VFXPlayer, BASE(Component) FIELDS(offsetTransform, playInWorld, playInCamera) ACTIONS(PlayVFX))

void VFXPlayer::Init(const VfxEntityFactory& vfxEntityFactory, Handle<SceneObject> cameraTransform) {
    _vfxEntityFactory.emplace(vfxEntityFactory);
    _cameraTransform = cameraTransform;
}

void VFXPlayer::PlayVFX(const String& fxName) const {
    if (fxName.IsNullOrEmpty() || !_vfxEntityFactory) return;
    const String path = "Effects/" + fxName;
    if (playInWorld && offsetTransform)
        _vfxEntityFactory->Play(path, offsetTransform->transform.position(), nullptr);
    else if (playInCamera && offsetTransform)
        _vfxEntityFactory->Play(path,
            _cameraTransform->transform.WorldToLocal().TransformPoint(offsetTransform->transform.position()),
            _cameraTransform);
    else
        _vfxEntityFactory->Play(path, {}, offsetTransform);
}

} // namespace Kvd::Features::Gameplay::Vfx::Presentation
