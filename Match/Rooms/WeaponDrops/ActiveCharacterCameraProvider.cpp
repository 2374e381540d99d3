#include "Rooms/WeaponDrops/ActiveCharacterCameraProvider.h"

#include "Core/Characters.h"
#include "Core/Components/Player.h"
#include "Particles/RibbonRenderer.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Gameplay {

DESCRIBE(ActiveCharacterCameraProvider, BASE(Component))

Handle<Camera> ActiveCharacterCameraProvider::GetActiveCharacterCamera() const {
    const GameEntity hero = _game ? GetActiveCharacter(*_game) : nullptr;
    return hero.Has<CameraComponent>() ? hero.Get<CameraComponent>().camera : nullptr;
}

struct LookAtActiveCharacterCamera final : Component, ILateUpdate {
    void LateUpdate() override {
        if (const Handle<Camera> camera = _cameraProvider->GetActiveCharacterCamera()) {
            Transform& source = _sourceTransform->transform;
            source.rotation(Quaternion::LookRotation(camera->Object().transform.position() - source.position()));
        }
    }

    Handle<SceneObject> _sourceTransform;
    Handle<ActiveCharacterCameraProvider> _cameraProvider;
};
DESCRIBED(LookAtActiveCharacterCamera)
DESCRIBE(LookAtActiveCharacterCamera, BASE(Component) FIELDS(_sourceTransform, _cameraProvider))

// Fades a renderer out as the hero comes near.
struct RangeToCameraBasedTransparency final : Component, ILateUpdate {
    void LateUpdate() override {
        if (const Handle<Camera> camera = _cameraProvider->GetActiveCharacterCamera()) {
            const float distance = Distance(Object().transform.position(), camera->Object().transform.position());
            _renderer->color = {1, 1, 1, Clamp01((distance - _rangeMin) / std::max(_rangeMax - _rangeMin, 1e-3f))};
        }
    }

    Handle<LineRenderer> _renderer;
    float _rangeMin = 2, _rangeMax = 4; // in metres: invisible, and opaque
    Handle<ActiveCharacterCameraProvider> _cameraProvider;
};
DESCRIBED(RangeToCameraBasedTransparency)
DESCRIBE(RangeToCameraBasedTransparency, BASE(Component) FIELDS(_renderer, _rangeMin, _rangeMax, _cameraProvider))

} // namespace Gameplay
