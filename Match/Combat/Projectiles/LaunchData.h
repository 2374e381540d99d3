#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Rooms.h"

// How a missile flies.
namespace Gameplay::Helpers {

struct ILaunchData {
    virtual ~ILaunchData() = default;

    virtual Vector3 LaunchPos() const = 0;
    // Where it heads at first, of length 1.
    virtual Vector3 Direction() const = 0;
};

struct StraightLaunchData final : ILaunchData {
    StraightLaunchData(Vector3 launchPos, Vector3 direction) : launchPos(launchPos), direction(direction) {}

    Vector3 LaunchPos() const override { return launchPos; }
    Vector3 Direction() const override { return direction; }

    Vector3 launchPos, direction;
    Vector3 homigOffset;        // of the point of its target that it turns to
    float homingAngleSpeed = 0; // degrees in a second
    EntityId targetCharacterId;
};

// An arc.
struct BallisticLaunchData final : ILaunchData {
    // Higher for a longer distance, within limits.
    BallisticLaunchData(Vector3 from, Vector3 to, const ProjectileBallisticMovementRef& arc, float speed);
    BallisticLaunchData(
        Vector3 from, Vector3 to, float minArcHeight, float maxArcHeight, float distanceToHeightCoef, float speed);

    Vector3 LaunchPos() const override { return launchPos; }
    Vector3 Direction() const override { return Normalize(landingPos - launchPos); }

    // Returns the position so many seconds after the launch. The path goes on beyond the landing point.
    Vector3 PositionAt(float time) const;

    Vector3 launchPos, landingPos;
    Vector3 elevation;     // of the middle over the straight line
    float arrivalTime = 0; // since the launch
};

} // namespace Gameplay::Helpers

using Gameplay::Helpers::BallisticLaunchData;
using Gameplay::Helpers::StraightLaunchData;
