#pragma once
#include "Physics/CharacterController.h"
#include "Streams/Subject.h"

namespace Gameplay {

enum class HitLocation : int32_t { None = 0, Sides = 1, Above = 2, Below = 4 };

struct ControllerCollisionResult {
    HitLocation hitLocation{};
    Vector3 point, normal; // the normal points towards the character
    Handle<Collider> collider;
};

// Reports, when asked, what touches or overlaps the character controller of its object.
struct CharacterControllerCollisionDetector final : Component {
    static constexpr size_t MaxCollisionCount = 8;

    // Raises OnCollided for each collider within two skin widths of the capsule.
    void ResolveCollisions();
    static HitLocation ComputeHitLocation(Vector3 normal);

    int32_t _collisionLayers = 0; // a mask
    const Subject<ControllerCollisionResult> OnCollided;

private:
    std::vector<Collider*> _overlaps;
};
DESCRIBED(CharacterControllerCollisionDetector)

} // namespace Gameplay
