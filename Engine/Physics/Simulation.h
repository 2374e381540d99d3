#pragma once
#include "Physics/BulletWorld.h"
#include "Physics/ContactPairs.h"
#include "Physics/Rigidbody.h"

namespace Engine::Physics {

// Moves the dynamic bodies with Bullet. Of all other colliders, Bullet knows only those that are near such a body in
// the current step. Only the sources of this folder use it.
class Simulation {
public:
    ~Simulation();

    // Appends the contacts that the bodies have afterwards.
    void Step(std::span<Rigidbody* const> bodies, float seconds, std::vector<Contact>& contacts);
    void Remove(const Rigidbody& body);

private:
    struct Body {
        Rigidbody* component = nullptr;
        std::unique_ptr<Proxy> proxy;
        float mass = 0;
        bool detectsCollisions = true;
        uint32_t version = 0;   // of its transform after the last step
        int64_t neighbours = 0; // a checksum of the static colliders near it; a change wakes it
        std::unique_ptr<btConeTwistConstraint> joint;
    };
    struct Obstacle {
        std::unique_ptr<Proxy> proxy;
        uint32_t version = 0;
        bool isNeeded = false;
    };

    Body* Find(const Rigidbody* component);
    void UpdateProxy(Rigidbody& component);
    void UpdateJoint(Body& body);
    void RemoveJoint(Body& body);
    void ApplyWrites(Body& body, float seconds);
    void AddObstaclesNear(Body& body, float seconds);
    void AddObstacle(Collider& collider);
    void StopAtObstacles(Body& body);
    void WriteBack();
    void CollectContacts(std::vector<Contact>& contacts);

    BulletWorld _world;
    std::map<int64_t, Obstacle> _obstacles; // by serial
    std::map<int32_t, Body> _bodies;        // by instance id
    std::vector<Collider*> _near;
};

} // namespace Engine::Physics
