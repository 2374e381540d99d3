/*
 * Compares the engine's casts, moved colliders, characters and bodies with bare Bullet in the same
 * room. TwinRoom holds both worlds: Add makes one collider in the scene and one equal body in
 * Bullet, and returns the two as a Twin, so that a benchmark can treat them alike. The engine is
 * driven through the application, its components or Physics calls, Bullet mostly through world.
 * Each benchmark makes its own room, and the fixed seed gives each the same boxes and bots.
 */
#include "Benchmarks/Support/Compare.h"
#include "Physics/BulletTypes.h"
#include "Physics/Casts.h"
#include "Physics/CharacterController.h"
#include "Physics/Layers.h"
#include "Physics/Rigidbody.h"
#include "Scene/Application.h"

#include <BulletCollision/CollisionDispatch/btGhostObject.h>
#include <BulletDynamics/Character/btKinematicCharacterController.h>
#include <btBulletDynamicsCommon.h>

#include <random>

namespace {

using Physics::ToBullet;

// A room of 600 boxes with 60 bots of 8 parts, both in the engine and in bare Bullet.
class TwinRoom {
public:
    static constexpr int32_t Level = 27, Part = 28, Walker = 29, Loose = 30;

    TwinRoom() {
        // Set before anything is added, because Add reads MetLayers once for the mask of the
        // Bullet body.
        Physics::Meets(Walker, 1 << Level | 1 << Walker);
        Physics::Meets(Loose, 1 << Level | 1 << Loose);
        // Without this callback Bullet records no pairs for ghost objects, and its characters
        // would find nothing around them.
        _broadphase.getOverlappingPairCache()->setInternalGhostPairCallback(&_ghostPairs);
        world.setForceUpdateAllAabbs(false);
        world.setGravity({0, -Physics::Gravity, 0});
        for (int32_t i = 0; i < 20; i++) {
            // Twenty tiles of 3 m, centred from -28.5 to 28.5, cover -30 to 30. The floor makes
            // 400 boxes and the walls 80, which with the 120 below gives 600.
            const float along = 3 * i - 28.5f;
            for (int32_t k = 0; k < 20; k++) Add({along, -0.25f, 3 * k - 28.5f}, {3, 0.5f, 3}, 0, Level);
            for (const float side : {-30.1f, 30.1f}) {
                Add({along, 3, side}, {3, 6, 0.2f}, 0, Level);
                Add({side, 3, along}, {0.2f, 6, 3}, 0, Level);
            }
        }
        for (int32_t i = 0; i < 120; i++) Add(Somewhere(0), {Between(1, 2), Between(0.2f, 4), Between(1, 2)}, 0, Level);
        for (int32_t i = 0; i < 60; i++) {
            const Vector3 feet = Somewhere(0);
            // Two columns of four: k = 5 stands at x 0.4 and height 0.3 + 2 * 0.45 = 1.2. The
            // first three are boxes, the others capsules.
            for (int32_t k = 0; k < 8; k++)
                parts.push_back(Add(feet + Vector3{k % 2 * 0.4f, 0.3f + k / 2 * 0.45f, 0},
                    k < 3 ? Vector3{0.4f, 0.34f, 0.24f} : Vector3{0, 0.3f, 0}, k < 3 ? 0 : 0.09f, Part));
        }
    }

    ~TwinRoom() {
        // The world holds bare pointers, so it lets go of the joints first and the bodies next,
        // while all of them still exist.
        for (const auto& joint : joints) world.removeConstraint(joint.get());
        while (world.getNumCollisionObjects() > 0) world.removeCollisionObject(world.getCollisionObjectArray()[0]);
    }

    struct Twin {
        SceneObject* ours;
        btRigidBody* theirs;
    };

    Twin Add(Vector3 position, Vector3 size, float radius, int32_t layer) {
        SceneObject& object = AddObject(position, layer);
        auto& collider = object.AddComponent<Collider>();
        collider.size(size);
        collider.radius(radius);
        const float mass = layer == Loose ? 1 : 0;
        if (mass > 0) object.AddComponent<Rigidbody>();

        // A radius of 0 means a box; otherwise a height makes a capsule and no height a ball.
        // Bullet wants half the size of a box, and for a capsule the length without the round
        // ends.
        btCollisionShape* shape = radius == 0  ? static_cast<btCollisionShape*>(new btBoxShape(ToBullet(size / 2)))
                                  : size.y > 0 ? static_cast<btCollisionShape*>(new btCapsuleShape(radius, size.y))
                                               : new btSphereShape(radius);
        btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, _shapes.emplace_back(shape).get());
        shape->calculateLocalInertia(mass, info.m_localInertia);
        info.m_startWorldTransform.setOrigin(ToBullet(position));
        btRigidBody* body = _bodies.emplace_back(std::make_unique<btRigidBody>(info)).get();
        // Bullet's ray and sweep callbacks belong to DefaultFilter unless told otherwise, so
        // without that bit they would miss each body.
        world.addRigidBody(body, 1 << layer, Physics::MetLayers(layer) | btBroadphaseProxy::DefaultFilter);
        return {&object, body};
    }

    SceneObject& AddObject(Vector3 position, int32_t layer) {
        SceneObject& object = application.ActiveScene().Add("Object");
        object.layer(layer);
        object.transform.position(position);
        return object;
    }

    float Between(float low, float high) { return std::uniform_real_distribution(low, high)(_random); }
    Vector3 Somewhere(float height) { return {Between(-28, 28), height, Between(-28, 28)}; }

private:
    std::mt19937 _random{1};
    std::vector<std::unique_ptr<btCollisionShape>> _shapes;
    std::vector<std::unique_ptr<btRigidBody>> _bodies;
    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btGhostPairCallback _ghostPairs;
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;

public:
    Application application;
    // Declared after the parts it points to, so it is made after them and destroyed before them.
    btDiscreteDynamicsWorld world{&_dispatcher, &_broadphase, &_solver, &_configuration};
    std::vector<Twin> parts;
    std::vector<std::unique_ptr<btConeTwistConstraint>> joints;
};

} // namespace

BENCH(world, Casts) {
    TwinRoom room;
    std::vector<Ray> rays;
    for (int32_t i = 0; i < 300; i++) {
        const Vector3 from = room.Somewhere(1.6f);
        rays.push_back({from, Normalize(room.Somewhere(room.Between(-1, 3)) - from)});
    }
    const auto endOf = [](const Ray& ray, float length) { return ToBullet(ray.origin + ray.direction * length); };
    Bench::Compare("a ray of 100 m, beside Bullet", 0.5, 300, [&] {
        for (const Ray& ray : rays) Bench::Keep(Physics::Raycast(ray, 100, -1));
    }, [&] {
        for (const Ray& ray : rays) {
            btCollisionWorld::ClosestRayResultCallback hit(ToBullet(ray.origin), endOf(ray, 100));
            room.world.rayTest(hit.m_rayFromWorld, hit.m_rayToWorld, hit);
            Bench::Keep(hit);
        }
    });

    const btSphereShape ball(0.3f);
    Bench::Compare("a ball cast of 30 m, beside Bullet", 0.3, 300, [&] {
        for (const Ray& ray : rays) Bench::Keep(Physics::SphereCast(ray, 0.3f, 30, -1));
    }, [&] {
        for (const Ray& ray : rays) {
            btCollisionWorld::ClosestConvexResultCallback hit(ToBullet(ray.origin), endOf(ray, 30));
            room.world.convexSweepTest(&ball, btTransform(btQuaternion::getIdentity(), hit.m_convexFromWorld),
                btTransform(btQuaternion::getIdentity(), hit.m_convexToWorld), hit);
            Bench::Keep(hit);
        }
    });
}

BENCH(world, MovingParts) {
    TwinRoom room;
    // Each run leads there and back, so that all runs do the same.
    constexpr int32_t Frames = 120;
    const auto stepOf = [](int32_t frame) { return Vector3{frame < Frames / 2 ? -0.05f : 0.05f, 0, 0}; };
    Bench::Compare("following a moved collider, beside Bullet", 0.5, 480 * Frames, [&] {
        for (int32_t frame = 0; frame < Frames; frame++) {
            const Vector3 step = stepOf(frame);
            for (const auto& part : room.parts) part.ours->transform.position(part.ours->transform.position() + step);
            // A query in each frame makes sure that work put off until somebody asks is timed too.
            Bench::Keep(Physics::Raycast({{}, {0, 1, 0}}, 1, -1));
        }
    }, [&] {
        for (int32_t frame = 0; frame < Frames; frame++) {
            const btVector3 step = ToBullet(stepOf(frame));
            for (const auto& part : room.parts) {
                part.theirs->getWorldTransform().getOrigin() += step;
                // No step runs here, so the new bounds must be handed to the broadphase body by
                // body before pairs are computed.
                room.world.updateSingleAabb(part.theirs);
            }
            room.world.computeOverlappingPairs();
        }
    });
}

BENCH(world, CharacterMoves) {
    btCapsuleShape capsule(0.4f, 1);
    // Declared before the room, like the capsule, because ~TwinRoom still removes the ghosts from
    // its world.
    std::array<btPairCachingGhostObject, 60> ghosts;
    TwinRoom room;
    std::vector<CharacterController*> ours;
    std::vector<std::unique_ptr<btKinematicCharacterController>> theirs;
    for (btPairCachingGhostObject& ghost : ghosts) {
        // The 120 boxes inside the room rise at most 2 m, half of 4, so nobody starts inside one.
        const Vector3 feet = room.Somewhere(2.1f);
        ours.push_back(&room.AddObject(feet, TwinRoom::Walker).AddComponent<CharacterController>());
        ghost.setCollisionShape(&capsule);
        ghost.setCollisionFlags(btCollisionObject::CF_CHARACTER_OBJECT);
        theirs.push_back(std::make_unique<btKinematicCharacterController>(&ghost, &capsule, 0.35f, btVector3(0, 1, 0)));
        // The capsule is 1 + 2 * 0.4 = 1.8 m high and Bullet places it by its middle, 0.9 above
        // the feet.
        ghost.setWorldTransform(btTransform(btQuaternion::getIdentity(), ToBullet(feet + Vector3{0, 0.9f, 0})));
        room.world.addCollisionObject(&ghost, 1 << TwinRoom::Walker, Physics::MetLayers(TwinRoom::Walker));
    }
    // Each run leads all characters once around a circle, so that all runs do the same.
    constexpr int32_t Moves = 36 * 60;
    const auto stepOf = [](int32_t move) {
        // move % 60 is the character and move / 60 the round, 36 rounds of 10 degrees. Move 125 is
        // character 5 in round 2: 5 * 6 + 20 = 50 degrees.
        return Quaternion::Euler({0, move % 60 * 6.f + move / 60 * 10, 0}) * Vector3{0, 0, 0.08f};
    };
    Bench::Compare("a character's move, beside Bullet", 0.1, Moves, [&] {
        // Bullet's controller adds its own fall in updateAction, so only ours is pushed down here.
        for (int32_t i = 0; i < Moves; i++) ours[i % 60]->Move(stepOf(i) + Vector3{0, -0.15f, 0});
    }, [&] {
        for (int32_t i = 0; i < Moves; i++) {
            theirs[i % 60]->setWalkDirection(ToBullet(stepOf(i)));
            theirs[i % 60]->updateAction(&room.world, 1.f / 60);
        }
    });
}

BENCH(world, Bodies) {
    TwinRoom room;
    std::vector<TwinRoom::Twin> thrown;
    for (int32_t i = 0; i < 10; i++) {
        thrown.push_back(room.Add(room.Somewhere(3), {}, 0.1f, TwinRoom::Loose));
        const Vector3 top = room.Somewhere(6);
        // Only the top limb is thrown; the seven below are dragged along by their joints.
        thrown.push_back(room.Add(top, {0, 0.2f, 0}, 0.09f, TwinRoom::Loose));
        TwinRoom::Twin above = thrown.back();
        for (int32_t k = 1; k < 8; k++) {
            const TwinRoom::Twin limb = room.Add(top - Vector3{0, 0.4f * k, 0}, {0, 0.2f, 0}, 0.09f, TwinRoom::Loose);
            auto& joint = limb.ours->AddComponent<Joint>();
            joint.connectedBody = above.ours->GetComponent<Rigidbody>();
            // Limbs hang 0.4 m apart, so 0.2 above this one and 0.2 below the one before is the
            // same point.
            joint.anchor = {0, 0.2f, 0};
            // The constraint twists about its x axis; a quarter turn about z lays that along the
            // limb's y.
            const btQuaternion upright({0, 0, 1}, SIMD_HALF_PI);
            auto& theirs = room.joints.emplace_back(std::make_unique<btConeTwistConstraint>(
                *limb.theirs, *above.theirs, btTransform(upright, {0, 0.2f, 0}), btTransform(upright, {0, -0.2f, 0})));
            theirs->setLimit(btRadians(joint.swing), btRadians(joint.swing), btRadians(joint.twist));
            room.world.addConstraint(theirs.get(), true);
            above = limb;
        }
    }
    // Each run begins with a kick, so that nothing falls asleep.
    Bench::Compare("a step of 10 ragdolls and 10 grenades, beside Bullet", 1.6, 50, [&] {
        for (const auto& body : thrown) body.ours->GetComponent<Rigidbody>()->velocity = {0.5f, 3, 0};
        for (int32_t i = 0; i < 50; i++) room.application.RunFrame(0.02);
    }, [&] {
        for (const auto& body : thrown) {
            // A new velocity alone does not wake a sleeping Bullet body.
            body.theirs->activate();
            body.theirs->setLinearVelocity({0.5f, 3, 0});
        }
        // With 0 substeps Bullet takes one step of exactly the time given.
        for (int32_t i = 0; i < 50; i++) room.world.stepSimulation(0.02f, 0);
    });
}
