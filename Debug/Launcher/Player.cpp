/*
 * Walks a character controller by the keys and turns the view, once per Update. Awake finds the
 * controller that Update moves. Jump only changes the vertical speed, which the next Update turns
 * into movement.
 */
#include "Launcher/Player.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(
    Player, BASE(Component) FIELDS(_camera, _velocity, _horzRotationSpeed, _vertRotationSpeed, _gravity, _jumpSpeed))

static float ReadKeyAxis(Key negative, Key positive) {
    return float(Input::Get().IsDown(positive)) - float(Input::Get().IsDown(negative));
}

void Player::Awake() { _characterController = Object().GetComponent<CharacterController>(); }

void Player::Update() {
    const float seconds = Application::Get().GetTime().delta;
    Transform &body = Object().transform, &eyes = _camera->Object().transform;
    const Vector3 walk{ReadKeyAxis(Key{'A'}, Key{'D'}), 0, ReadKeyAxis(Key{'S'}, Key{'W'})};
    _verticalSpeed -= _gravity * seconds;
    _characterController->Move((body.rotation() * walk * _velocity + Vector3{0, _verticalSpeed, 0}) * seconds);
    if (_characterController->isGrounded()) {
        // Without this reset, gravity would add up while standing. The jump comes after it, or it
        // would be erased: 20 up against a gravity of 50 rises for 0.4 seconds, about 4 metres.
        _verticalSpeed = 0;
        if (Input::Get().WentDown(Key::Space)) Jump();
    }

    const float yaw = ReadKeyAxis(Key::Left, Key::Right) * _horzRotationSpeed * seconds;
    const float pitch = -ReadKeyAxis(Key::Down, Key::Up) * _vertRotationSpeed * seconds;
    // Yaw turns the body and pitch only the eyes, so looking up or down doesn't tilt the walking
    // direction.
    body.rotation(body.rotation() * Quaternion::Euler({0, yaw, 0}));
    eyes.rotation(eyes.rotation() * Quaternion::Euler({pitch, 0, 0}));
}

} // namespace Gameplay
