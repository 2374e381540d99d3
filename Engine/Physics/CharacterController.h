#pragma once
#include "Physics/Collider.h"

namespace Engine {

// A contact of a character's move. The normal points towards the character.
struct ControllerHit {
    Handle<Collider> collider;
    Vector3 point, normal;
};

// Called for each contact at the end of CharacterController::Move, on the components of the controller's object.
struct IControllerHit {
    virtual void OnControllerHit(const ControllerHit& hit) = 0;

protected:
    ~IControllerHit() = default;
};

// An upright capsule that stands on its object's position, slides along what its layer meets and climbs steps. It has
// no gravity of its own, and it does not use `center` and `size`. To teleport it, write the object's position.
class CharacterController : public Collider {
public:
    CharacterController() { radius(0.5f); }

    // Height in metres, from the feet to the top; scaled with the object, like the radius.
    float height() const { return _height; }
    void height(float value);
    float skinWidth = 0.05f;  // the distance that it keeps from everything, the ground included
    float stepHeight = 0.35f; // metres
    float slopeLimit = 45;    // degrees
    // Whether it and the other controllers of its layer pass through each other.
    bool passesOthers = false;

    // Moves at once, as far as it can. Does nothing while disabled, or when the offset is not finite.
    void Move(Vector3 offset);
    // Whether the last move touched something below.
    bool isGrounded() const { return _isGrounded; }

private:
    Physics::RoundedBox ComputeShape() const override;

    float _height = 2;
    bool _isGrounded = false;
    float _groundHeight = 0; // of the last contact that it could stand on
};
DESCRIBED(CharacterController)

} // namespace Engine
