#pragma once
#include "Core/Forward.h"

// A visual effect, as its view finds it.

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

// Where the effect points.
struct DirectionComponent {
    Vector3 direction;
};

struct ScaleComponent {
    float scale = 0;
};

// The entity goes when its view has begun.
struct AutoDeleteComponent {};

// Of the shooter.
struct AimDirectionComponent {
    Vector3 direction;
};

struct ElementalFxTransformComponent {
    Handle<SceneObject> transform;
};

// From one character to the next.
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
