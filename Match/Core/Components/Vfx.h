#pragma once
#include "Core/Forward.h"

// Components that describe a visual effect to its view.

namespace Kvd::Features::Gameplay::Vfx::Components {

struct PrefabComponent {
    String path;
};

struct ParentComponent {
    Handle<SceneObject> parent; // or none
};

struct PositionComponent {
    Vector3 position; // in the parent
};

// The direction of the effect.
struct DirectionComponent {
    Vector3 direction;
};

struct ScaleComponent {
    float scale = 0;
};

// Deletes the entity once its view has started.
struct AutoDeleteComponent {};

// The aim direction of the shooter.
struct AimDirectionComponent {
    Vector3 direction;
};

struct ElementalFxTransformComponent {
    Handle<SceneObject> transform;
};

// A lightning bolt from one character to the next.
struct LightningComponent {
    Vector3 startPos, endPos;
    Handle<SceneObject> startTransform; // followed, as the other end is
    Handle<SceneObject> endTransform;
};

struct SkinnedMeshRendererComponent {
    Handle<SkinnedMeshRenderer> skinnedMeshRenderer;
};

// The line of a shot.
struct TracerComponent {
    Vector3 startPos, endPos;
};

} // namespace Kvd::Features::Gameplay::Vfx::Components
