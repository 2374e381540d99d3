#pragma once
#include "Core/GameContext.h"
#include "Render/Camera.h"

namespace Gameplay {

// Finds the hero's camera for the camera-facing components of its object.
struct ActiveCharacterCameraProvider final : Component {
    // The context must outlive the time for which the object is active.
    void Init(GameContext& game) { _game = &game; }
    // Returns none without a hero or his camera.
    Handle<Camera> GetActiveCharacterCamera() const;

private:
    void OnDisable() override { _game = nullptr; }

    GameContext* _game = nullptr;
};
DESCRIBED(ActiveCharacterCameraProvider)

} // namespace Gameplay
