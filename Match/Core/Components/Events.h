#pragma once
#include "Core/Forward.h"

// How events live. An event with ToDelete is seen by the systems that come later in the same pass.

namespace Gameplay::ECS::Components {

// The tick of the frame.
struct UpdateComponent {};

// The tick of a fixed step.
struct FixedUpdateComponent {};

// The tick after the frame.
struct LateUpdateComponent {};

// One of the three ticks.
struct GlobalEventComponent {};

// Of a tick.
struct DeltaTimeComponent {
    float deltaTime = 0;
};

// Not delivered yet: it loses this at the start of the next pass, and is deleted at its end.
struct InactiveComponent {};

// Stays inactive until then.
struct DelayedInactiveComponent {
    float activationTime = 0; // on the clock of the match
};

} // namespace Gameplay::ECS::Components
