#include "Physics/Simulation.h"

#include "Physics/Casts.h"
#include "Physics/Layers.h"
#include "Physics/World.h"
#include "Scene/SceneObject.h"

namespace Engine::Physics {

namespace {

constexpr float TouchingGap = 0.005f;   // metres
constexpr float ObstacleMargin = 0.25f; // around a body's path, for what contacts and joints add in a step
constexpr float MinMass = 1e-3f;

// A body without a collider is a small ball.
RoundedBox ShapeOf(const Rigidbody& body, const Collider* collider) {
    const Transform& transform = body.Object().transform;
    return collider ? collider->Shape() : RoundedBox{transform.position(), transform.rotation(), {}, 0.1f};
}

Vector3 FiniteOrZero(Vector3 vector) { return std::isfinite(Length(vector)) ? vector : Vector3(); }

int32_t DepthOf(const SceneObject& object) { return object.Parent() ? DepthOf(*object.Parent()) + 1 : 0; }

// Returns whether a dynamic body meets the collider as something that it cannot move.
bool IsObstacle(const Collider& collider) {
    const Rigidbody* body = collider.Body();
    return !body || !body->IsActive() || (body->isKinematic && body->detectsCollisions);
}

// Moves the body's object so that its collider gets from one pose to another.
void MoveObject(Transform& transform, const RoundedBox& from, const btTransform& to) {
    const btQuaternion turn = to.getRotation() * ToBullet(from.rotation.Inverse());
    const Vector3 position = FromBullet(to.getOrigin()) + FromBullet(turn) * (transform.position() - from.center);
    transform.rotation(FromBullet((turn * ToBullet(transform.rotation())).normalized()));
    transform.position(position);
}

} // namespace

Simulation::~Simulation() {
    for (auto& [id, body] : _bodies) RemoveJoint(body);
}

void Simulation::Step(std::span<Rigidbody* const> bodies, float seconds, std::vector<Contact>& contacts) {
    for (Rigidbody* component : bodies) UpdateProxy(*component);
    for (auto& [id, body] : _bodies) ApplyWrites(body, seconds);
    for (auto& [id, body] : _bodies) {
        UpdateJoint(body);
        AddObstaclesNear(body, seconds);
    }
    for (auto obstacle = _obstacles.begin(); obstacle != _obstacles.end();)
        obstacle = std::exchange(obstacle->second.isNeeded, false) ? std::next(obstacle) : _obstacles.erase(obstacle);

    _world->stepSimulation(seconds, 0);
    for (auto& [id, body] : _bodies) StopAtObstacles(body);
    WriteBack();
    CollectContacts(contacts);
}

Simulation::Body* Simulation::Find(const Rigidbody* component) {
    const auto found = component ? _bodies.find(component->InstanceId()) : _bodies.end();
    return found != _bodies.end() ? &found->second : nullptr;
}

void Simulation::Remove(const Rigidbody& component) {
    Body* body = Find(&component);
    if (!body) return;
    RemoveJoint(*body);
    btRigidBody& rigidBody = body->proxy->body();
    for (auto& [id, other] : _bodies)
        if (other.joint && &other.joint->getRigidBodyB() == &rigidBody) RemoveJoint(other);
    _bodies.erase(component.InstanceId());
}

void Simulation::UpdateProxy(Rigidbody& component) {
    if (component.isKinematic) return Remove(component);
    Collider* collider = component.MainCollider();
    const RoundedBox shape = ShapeOf(component, collider);
    if (!std::isfinite(Length(shape.Bounds().size()))) return Remove(component);
    const Body* known = Find(&component);
    if (known && known->proxy->Fits(collider) && known->mass == component.mass &&
        known->detectsCollisions == component.detectsCollisions)
        return;
    Remove(component);
    _bodies[component.InstanceId()] = {&component,
        std::make_unique<Proxy>(
            *_world, collider, shape, std::max(MinMass, component.mass), component.detectsCollisions),
        component.mass, component.detectsCollisions, component.Object().transform.Version()};
}

void Simulation::UpdateJoint(Body& body) {
    const SceneObject& object = body.component->Object();
    const Joint* joint = object.GetComponent<Joint>();
    Body* other = joint && joint->IsActive() ? Find(joint->connectedBody.Get()) : nullptr;
    if (!other || other == &body) return RemoveJoint(body);
    if (body.joint) return;

    // Bullet twists about the X axis of the joint's frame.
    const Vector3 axis = Normalize(object.transform.rotation() * joint->axis);
    const btTransform frame(shortestArcQuat({1, 0, 0}, axis == Vector3() ? btVector3(0, 1, 0) : ToBullet(axis)),
        ToBullet(object.transform.LocalToWorld().TransformPoint(joint->anchor)));
    btRigidBody &first = body.proxy->body(), &second = other->proxy->body();
    body.joint = std::make_unique<btConeTwistConstraint>(
        first, second, first.getWorldTransform().inverseTimes(frame), second.getWorldTransform().inverseTimes(frame));
    body.joint->setLimit(btRadians(joint->swing), btRadians(joint->swing), btRadians(joint->twist));
    _world->addConstraint(body.joint.get(), true);
}

void Simulation::RemoveJoint(Body& body) {
    if (body.joint) _world->removeConstraint(body.joint.get());
    body.joint = nullptr;
}

void Simulation::ApplyWrites(Body& body, float seconds) {
    Rigidbody& component = *body.component;
    btRigidBody& rigidBody = body.proxy->body();
    const Collider* collider = body.proxy->collider.Get();
    const Vector3 acceleration = FiniteOrZero(std::exchange(component._acceleration, {}));
    const Vector3 torque = FiniteOrZero(std::exchange(component._torqueImpulse, {}));
    const float freedom = component.isFrozen ? 0 : 1;

    const bool isTeleported = body.version != component.Object().transform.Version();
    if (isTeleported) rigidBody.setCenterOfMassTransform(PoseOf(ShapeOf(component, collider)));
    // A sleeping body would ignore what was written. One without gravity may drift too slowly to count as moving.
    if (std::exchange(component._mustWake, false) || isTeleported || !component.useGravity ||
        acceleration != Vector3() || torque != Vector3() ||
        component.velocity != FromBullet(rigidBody.getLinearVelocity()) ||
        component.angularVelocity != FromBullet(rigidBody.getAngularVelocity()) ||
        rigidBody.getLinearFactor().x() != freedom)
        rigidBody.activate();
    if (!rigidBody.isActive()) return;

    // Bullet's own damping stops a body dead from a drag of 1 on.
    const auto remainder = [&](float drag) { return freedom * std::clamp(1 - drag * seconds, 0.f, 1.f); };
    rigidBody.setLinearFactor({freedom, freedom, freedom});
    rigidBody.setAngularFactor(freedom);
    rigidBody.setGravity(ToBullet(acceleration - Vector3{0, component.useGravity ? Gravity : 0, 0}));
    rigidBody.setLinearVelocity(ToBullet(FiniteOrZero(component.velocity * remainder(component.drag))));
    rigidBody.setAngularVelocity(ToBullet(FiniteOrZero(component.angularVelocity * remainder(component.angularDrag))));
    rigidBody.applyTorqueImpulse(ToBullet(torque));
    if (!collider) return;
    rigidBody.setRestitution(collider->bounciness);
    rigidBody.setFriction(collider->friction);
}

void Simulation::AddObstaclesNear(Body& body, float seconds) {
    const Collider* collider = body.proxy->collider.Get();
    if (!collider || !body.detectsCollisions) return;
    const float reach = body.proxy->body().getLinearVelocity().length() * seconds + ObstacleMargin;
    OverlapBounds(collider->Bounds().Expanded(reach), MetLayers(collider->Object().layer()), _near);
    int64_t neighbours = 0;
    for (Collider* other : _near) {
        if (!IsObstacle(*other)) continue;
        AddObstacle(*other);
        neighbours += other->serial() + other->Object().transform.Version();
    }
    if (std::exchange(body.neighbours, neighbours) != neighbours) body.proxy->body().activate();
}

void Simulation::AddObstacle(Collider& collider) {
    Obstacle& obstacle = _obstacles[collider.serial()];
    if (std::exchange(obstacle.isNeeded, true)) return;
    const uint32_t version = collider.Object().transform.Version();
    if (!obstacle.proxy || !obstacle.proxy->Fits(&collider)) {
        obstacle.proxy = std::make_unique<Proxy>(*_world, &collider, collider.Shape(), 0, true);
    } else if (obstacle.version != version) {
        obstacle.proxy->body().setWorldTransform(PoseOf(collider.Shape()));
        _world->updateSingleAabb(&obstacle.proxy->body());
    }
    obstacle.version = version;
}

// Puts a fast body back to where it first entered an obstacle; the next step then bounces it at its full speed.
void Simulation::StopAtObstacles(Body& body) {
    const Collider* collider = body.proxy->collider.Get();
    btRigidBody& rigidBody = body.proxy->body();
    if (!collider || !body.detectsCollisions || !rigidBody.isActive()) return;
    const RoundedBox& before = collider->Shape();
    const Vector3 motion = FromBullet(rigidBody.getWorldTransform().getOrigin()) - before.center;
    const float radius = before.radius + std::min({before.halfSize.x, before.halfSize.y, before.halfSize.z});
    if (Length(motion) < radius / 2) return;
    const RaycastHit hit = SphereCast({before.center, motion}, radius * 0.9f, Length(motion),
        MetLayers(collider->Object().layer()), [&](const Collider& other) {
        return !IsObstacle(other) || World::Get().contacts().IsIgnored(*collider, other);
    });
    if (!hit.collider) return;
    rigidBody.setCenterOfMassTransform(btTransform(
        rigidBody.getWorldTransform().getBasis(), ToBullet(before.center + Normalize(motion) * hit.distance)));
}

void Simulation::WriteBack() {
    // Parents first: moving an object also moves the bodies below it.
    std::vector<std::pair<int32_t, Body*>> byDepth;
    byDepth.reserve(_bodies.size());
    for (auto& [id, body] : _bodies) byDepth.emplace_back(DepthOf(body.component->Object()), &body);
    std::ranges::sort(byDepth, {}, [](const auto& entry) { return entry.first; });
    for (const auto& [depth, body] : byDepth) {
        Rigidbody& component = *body->component;
        Transform& transform = component.Object().transform;
        const btRigidBody& rigidBody = body->proxy->body();
        if (rigidBody.isActive() || body->version != transform.Version())
            MoveObject(transform, ShapeOf(component, body->proxy->collider.Get()), rigidBody.getWorldTransform());
        body->version = transform.Version();
        component.velocity = FromBullet(rigidBody.getLinearVelocity());
        component.angularVelocity = FromBullet(rigidBody.getAngularVelocity());
    }
}

void Simulation::CollectContacts(std::vector<Contact>& contacts) {
    btDispatcher& dispatcher = *_world->getDispatcher();
    for (int i = 0; i < dispatcher.getNumManifolds(); i++) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        Contact contact{Proxy::Of(manifold.getBody0()).collider.Get(), Proxy::Of(manifold.getBody1()).collider.Get()};
        for (int k = 0; k < manifold.getNumContacts(); k++) {
            const btManifoldPoint& point = manifold.getContactPoint(k);
            if (point.getDistance() >= TouchingGap && point.getAppliedImpulse() <= 0) continue;
            contact.point = FromBullet(point.getPositionWorldOnB());
            contact.normal = FromBullet(point.m_normalWorldOnB);
            contact.impulse += contact.normal * point.getAppliedImpulse();
        }
        if (contact.normal != Vector3()) contacts.push_back(contact);
    }
}

} // namespace Engine::Physics
