#include "Physics/BulletWorld.h"

#include "Physics/Layers.h"
#include "Physics/World.h"
#include "Scene/SceneObject.h"

namespace Engine::Physics {

namespace {

constexpr float BoxMargin = 0.005f, SeamProbe = 0.01f; // metres

std::unique_ptr<btCollisionShape> CreateShape(Vector3 half, float radius) {
    if (radius > 0) {
        if (half == Vector3()) return std::make_unique<btSphereShape>(radius);
        if (half == Vector3{half.x, 0, 0}) return std::make_unique<btCapsuleShapeX>(radius, 2 * half.x);
        if (half == Vector3{0, half.y, 0}) return std::make_unique<btCapsuleShape>(radius, 2 * half.y);
        if (half == Vector3{0, 0, half.z}) return std::make_unique<btCapsuleShapeZ>(radius, 2 * half.z);
    }
    btVector3 outer = ToBullet(half + Vector3{radius, radius, radius});
    outer.setMax({BoxMargin, BoxMargin, BoxMargin});
    auto box = std::make_unique<btBoxShape>(outer);
    box->setMargin(std::max(radius, BoxMargin));
    return box;
}

// Small pools: they are filled each time a world is created, and Bullet allocates more when they run out.
btDefaultCollisionConstructionInfo SmallPools() {
    btDefaultCollisionConstructionInfo info;
    info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 256;
    return info;
}

class IgnoringDispatcher : public btCollisionDispatcher {
public:
    using btCollisionDispatcher::btCollisionDispatcher;

    bool needsCollision(const btCollisionObject* a, const btCollisionObject* b) override {
        return btCollisionDispatcher::needsCollision(a, b) &&
               !World::Get().contacts().IsIgnored(*Proxy::Of(a).collider, *Proxy::Of(b).collider);
    }
};

// Returns the normal of a contact on a static box without its lean out of faces that another collider covers.
// Otherwise a rolling body would hop at each seam of a floor.
Vector3 StraightenNormal(const Collider& box, const Collider& body, Vector3 point, Vector3 normal) {
    const RoundedBox& shape = box.Shape();
    Vector3 straight = normal;
    for (const Vector3 axis : {Vector3{1, 0, 0}, Vector3{0, 1, 0}, Vector3{0, 0, 1}}) {
        const Vector3 face = shape.rotation * axis;
        const float lean = Dot(normal, face);
        if (std::abs(lean) < 1e-3f || std::abs(lean) > 0.7f) continue;
        const Vector3 probe = point + (face * std::copysign(2.f, lean) - normal) * SeamProbe;
        bool isCovered = false;
        World::Get().ForEachNear({probe, probe}, MetLayers(body.Object().layer()), [&](const Collider& other) {
            isCovered |= &other != &box && !other.Body() && other.Shape().GapTo({probe, probe}).distance <= 0;
        });
        if (isCovered) straight -= face * lean;
    }
    return straight == normal ? normal : Normalize(straight);
}

class SeamlessWorld : public btDiscreteDynamicsWorld {
public:
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    void performDiscreteCollisionDetection() override {
        btDiscreteDynamicsWorld::performDiscreteCollisionDetection();
        for (int i = 0; i < getDispatcher()->getNumManifolds(); i++)
            CorrectContacts(*getDispatcher()->getManifoldByIndexInternal(i));
    }

private:
    static void CorrectContacts(btPersistentManifold& manifold) {
        if (manifold.getNumContacts() == 0) return;
        const btCollisionObject *first = manifold.getBody0(), *second = manifold.getBody1();
        if (!first->isActive() && !second->isActive()) return;
        const Collider &a = *Proxy::Of(first).collider, &b = *Proxy::Of(second).collider;
        if (World::Get().contacts().IsIgnored(a, b)) return manifold.clearManifold();
        const bool isFirstStatic = first->isStaticObject();
        const Collider &obstacle = isFirstStatic ? a : b, &body = isFirstStatic ? b : a;
        if ((!isFirstStatic && !second->isStaticObject()) || obstacle.radius() > 0) return;
        const float sign = isFirstStatic ? -1 : 1; // Bullet's normal points towards the first object
        for (int i = 0; i < manifold.getNumContacts(); i++) {
            btManifoldPoint& point = manifold.getContactPoint(i);
            btVector3& onBody = isFirstStatic ? point.m_positionWorldOnB : point.m_positionWorldOnA;
            const btVector3& onObstacle = isFirstStatic ? point.m_positionWorldOnA : point.m_positionWorldOnB;
            const Vector3 normal = FromBullet(point.m_normalWorldOnB) * sign;
            const Vector3 straight = StraightenNormal(obstacle, body, FromBullet(onObstacle), normal);
            if (straight == normal) continue;
            // The point moves with the normal, or the body's spin would push it off.
            onBody += ToBullet((normal - straight) * body.Shape().radius);
            (isFirstStatic ? point.m_localPointB : point.m_localPointA) =
                (isFirstStatic ? second : first)->getWorldTransform().invXform(onBody);
            point.m_normalWorldOnB = ToBullet(straight * sign);
            point.m_distance1 = Dot(FromBullet(onBody - onObstacle), straight);
        }
    }
};

} // namespace

Proxy::Proxy(btDynamicsWorld& world, Collider* collider, const RoundedBox& shape, float mass, bool collides)
    : collider(collider), _world(world), _serial(collider ? collider->serial() : 0),
      _layer(collider ? collider->Object().layer() : 0), _halfSize(shape.halfSize), _radius(shape.radius),
      _shape(CreateShape(shape.halfSize, shape.radius)) {
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, _shape.get());
    if (mass > 0) _shape->calculateLocalInertia(mass, info.m_localInertia);
    info.m_startWorldTransform = PoseOf(shape);
    info.m_friction = info.m_restitution = 1; // Bullet multiplies those of both sides
    info.m_linearSleepingThreshold = 0.1f;
    info.m_angularSleepingThreshold = 0.5f;
    _body = std::make_unique<btRigidBody>(info);
    _body->setUserPointer(this);
    world.addRigidBody(_body.get(), 1 << _layer, collider && collides ? MetLayers(_layer) : 0);
}

Proxy::~Proxy() { _world.removeRigidBody(_body.get()); }

bool Proxy::Fits(const Collider* other) const {
    if (!other) return _serial == 0;
    const RoundedBox& shape = other->Shape();
    return other->serial() == _serial && other->Object().layer() == _layer &&
           Distance(shape.halfSize, _halfSize) + std::abs(shape.radius - _radius) < 1e-3f;
}

BulletWorld::BulletWorld()
    : _configuration(SmallPools()), _dispatcher(std::make_unique<IgnoringDispatcher>(&_configuration)),
      _world(std::make_unique<SeamlessWorld>(_dispatcher.get(), &_broadphase, &_solver, &_configuration)) {
    _world->setGravity({0, 0, 0}); // each body has its own
    _world->setForceUpdateAllAabbs(false);
}

BulletWorld::~BulletWorld() = default;

} // namespace Engine::Physics
