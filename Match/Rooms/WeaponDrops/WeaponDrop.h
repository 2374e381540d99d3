#pragma once
#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Physics/Collider.h"
#include "Physics/Rigidbody.h"
#include "Scene/SceneObject.h"
#include "Types/Curve.h"

namespace Gameplay {

// The object of a weapon on the ground. Its model and effects are views that follow its three roots.
struct WeaponDropBase : Component, IWeaponDrop {
    void Init(std::shared_ptr<WeaponDropData> data, const GameplayCommonRef& config);
    virtual void Place(const DropItemEventComponent& request) = 0;

    const std::shared_ptr<WeaponDropData>& weaponDropData() const final { return _weaponDropData; }
    // Returns whether the ray hits this drop first, within the pickup radius. Walls hide no drop.
    bool VisibleByCamera(const Ray& view) const;
    bool InsideStepOnRadius(Vector3 origin) const {
        return Distance(Object().transform.position(), origin) <= _stepOnRadius;
    }

    Handle<SceneObject> _weaponRoot, _rarityEffectRoot, _elementalEffectRoot;
    Handle<Collider> _collider; // for the hero's gaze, on the layer "Ignore Raycast"

private:
    std::shared_ptr<WeaponDropData> _weaponDropData;
    float _pickupRadius = 0, _stepOnRadius = 0;
};
DESCRIBED(WeaponDropBase)

// A loose weapon. It is thrown, and keeps its distance from other loose weapons.
struct WeaponDrop final : WeaponDropBase {
    void Place(const DropItemEventComponent& request) override;
    void Repel(Vector3 direction, float distance) {
        _rigidBody->AddAcceleration(direction * _repelForce.Evaluate(distance));
    }

    Handle<Rigidbody> _rigidBody;
    float _repelRadius = 0;
    Curve _repelForce; // the acceleration by the distance
};
DESCRIBED(WeaponDrop)

// A weapon on a stand of a weapons room.
struct WeaponsRoomDrop final : WeaponDropBase {
    void Place(const DropItemEventComponent& request) override;

    Handle<SceneObject> subscribersParts; // shown at a weapon for subscribers
};
DESCRIBED(WeaponsRoomDrop)

// Marks a stand of a weapons room. Stands are filled in ascending order.
struct WeaponSpawnPoint final : Component {
    int32_t _order = 0;
    DropItemTakeType _type = DropItemTakeType::Free;
};
DESCRIBED(DropItemTakeType)
DESCRIBED(WeaponSpawnPoint)

// A named place for a weapon, which a scene may carry. Not used by the game.
struct WeaponDropPoint final : Component {
    String _id;
};
DESCRIBED(WeaponDropPoint)

// Returns the object of an entity that has WeaponDrop.
WeaponDropBase& GetWeaponDropObject(GameEntity drop);

} // namespace Gameplay
