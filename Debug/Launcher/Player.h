#pragma once
#include "Physics/CharacterController.h"
#include "Render/Camera.h"

namespace Gameplay {

// A walker for looking around a level without playing it. W A S D walk, the arrows turn, and Space jumps.
class Player final : public Component, public IUpdate {
public:
    void Jump() { _verticalSpeed += _jumpSpeed; }

    Handle<Camera> _camera;
    float _velocity = 10;                                   // metres a second
    float _horzRotationSpeed = 45, _vertRotationSpeed = 45; // degrees a second
    float _gravity = 50, _jumpSpeed = 20;

private:
    void Awake() override;
    void Update() override;

    Handle<CharacterController> _characterController;
    float _verticalSpeed = 0;
};
DESCRIBED(Player)

} // namespace Gameplay
