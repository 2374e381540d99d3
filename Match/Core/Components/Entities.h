#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityIndex.h"

// What entities of all kinds have.

namespace Gameplay::ECS::Components {

struct EntityIdComponent {
    EntityId id;

    using Index = PrimaryIndex<&EntityIdComponent::id>;
};

struct GameObjectComponent {
    Handle<SceneObject> go;
};

// The object whose place is the entity's.
struct TransformComponent {
    Handle<SceneObject> transform;
};

// Of an entity without an object of its own in the scene.
struct PositionComponent {
    Vector3 position;
};

// Of an entity without an object of its own in the scene.
struct RotationComponent {
    Quaternion rotation;
};

struct RigidbodyComponent {
    Handle<Rigidbody> rigidbody;
};

struct ColliderComponent {
    Handle<Collider> collider;
};

// What goes back to the pool when the entity is deleted.
struct ListReturnToPoolComponent {
    List<Handle<SceneObject>> list;
};

// A drop on its way to whoever takes it.
struct FlyToComponent {
    Handle<SceneObject> flyingObject;
    Vector3 from;
    Handle<SceneObject> to; // moves
    float startTime = 0, duration = 0;
    float lifeTime = 0; // since the start
};

// A countdown on an entity of its own.
struct TimerComponent {
    float timeLeftSec = 0;
    EntityId sourceEntityCharacterId; // runs slower while this character is slowed down
};

// Of the visual effect of a damage zone or of effects over time.
struct VfxScaleComponent {
    float scaleFactor = 0;
};

// Destroyed at the end of the pass.
struct ToDeleteComponent {};

struct ToDeleteInUpdateComponent {};
struct ToDeleteInFixedUpdateComponent {};

// Gets ToDelete when the time is over.
struct DelayedDeleteComponent {
    float timeToLive = 0;
};

} // namespace Gameplay::ECS::Components
