#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityIndex.h"

// Components that entities of all contexts can have.

namespace Gameplay::ECS::Components {

struct EntityIdComponent {
    EntityId id;

    using Index = PrimaryIndex<&EntityIdComponent::id>;
};

struct GameObjectComponent {
    Handle<SceneObject> go;
};

// The scene object that gives the entity its pose.
struct TransformComponent {
    Handle<SceneObject> transform;
};

// The position of an entity that has no scene object.
struct PositionComponent {
    Vector3 position;
};

// The rotation of an entity that has no scene object.
struct RotationComponent {
    Quaternion rotation;
};

struct RigidbodyComponent {
    Handle<Rigidbody> rigidbody;
};

struct ColliderComponent {
    Handle<Collider> collider;
};

// Objects that return to the pool when the entity is deleted.
struct ListReturnToPoolComponent {
    List<Handle<SceneObject>> list;
};

// A drop that flies to the character who picks it up.
struct FlyToComponent {
    Handle<SceneObject> flyingObject;
    Vector3 from;
    Handle<SceneObject> to; // the moving target
    float startTime = 0, duration = 0;
    float lifeTime = 0; // since the start
};

// A countdown on an entity of its own.
struct TimerComponent {
    float timeLeftSec = 0;
    EntityId sourceEntityCharacterId; // runs slower while this character is slowed down
};

// The scale of the visual effect of a damage zone or an effect over time.
struct VfxScaleComponent {
    float scaleFactor = 0;
};

// Marks an entity that is destroyed at the end of the pass.
struct ToDeleteComponent {};

// Not used by the game.
struct ToDeleteInUpdateComponent {};
// Not used by the game.
struct ToDeleteInFixedUpdateComponent {};

// Gets ToDelete when the time is over.
struct DelayedDeleteComponent {
    float timeToLive = 0;
};

} // namespace Gameplay::ECS::Components
