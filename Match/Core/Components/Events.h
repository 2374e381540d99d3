#pragma once
#include "Core/Forward.h"

// The lifetime of events. An event with ToDelete is seen by the systems that come later in the same pass.

namespace Gameplay::ECS::Components {

// The tick of the frame.
struct UpdateComponent {};

// The tick of a fixed step.
struct FixedUpdateComponent {};

// The tick after the frame.
struct LateUpdateComponent {};

// Marks any of the three tick events.
struct GlobalEventComponent {};

// The duration of a tick.
struct DeltaTimeComponent {
    float deltaTime = 0;
};

// Marks an event that is not delivered yet. It becomes active in the next pass, and is deleted at its end.
struct InactiveComponent {};

// Keeps an event inactive until the activation time.
struct DelayedInactiveComponent {
    float activationTime = 0; // on the clock of the match
};

} // namespace Gameplay::ECS::Components
