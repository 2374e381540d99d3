#pragma once
#include "Physics/BulletTypes.h"
#include "Physics/Collider.h"

#include <btBulletDynamicsCommon.h>

namespace Engine::Physics {

// A collider as Bullet sees it: static with a mass of 0, otherwise simulated.
class Proxy {
public:
    // Makes the body of a collider; without one, a small ball that hits nothing.
    Proxy(btDynamicsWorld& world, Collider* collider, const RoundedBox& shape, float mass, bool collides);
    ~Proxy();

    static Proxy& Of(const btCollisionObject* object) { return *static_cast<Proxy*>(object->getUserPointer()); }
    // Returns false when the proxy has to be created anew, because size, layer or serial have changed.
    bool Fits(const Collider* other) const;

    const Handle<Collider> collider;
    btRigidBody& body() { return *_body; }

private:
    btDynamicsWorld& _world;
    int64_t _serial;
    int32_t _layer;
    Vector3 _halfSize;
    float _radius;
    std::unique_ptr<btCollisionShape> _shape;
    std::unique_ptr<btRigidBody> _body;
};

// Bullet's world with the parts that it needs. It skips ignored pairs, and smooths the seams between static boxes.
class BulletWorld {
public:
    BulletWorld();
    ~BulletWorld();

    btDiscreteDynamicsWorld& operator*() { return *_world; }
    btDiscreteDynamicsWorld* operator->() { return _world.get(); }

private:
    btDefaultCollisionConfiguration _configuration;
    std::unique_ptr<btCollisionDispatcher> _dispatcher;
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    std::unique_ptr<btDiscreteDynamicsWorld> _world;
};

} // namespace Engine::Physics
