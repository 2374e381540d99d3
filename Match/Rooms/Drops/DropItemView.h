#pragma once
#include "Core/Events/IDropItemInfo.h"
#include "Core/GameplayGeometry.h"
#include "Physics/Collider.h"
#include "Physics/Rigidbody.h"
#include "Scene/SceneObject.h"
#include "Types/Color.h"

// The components on the templates of drops.
namespace Gameplay {

// The body that carries a dropped item. The item stays upright and spins, however the body rolls.
struct DropItemView final : Component, ILateUpdate {
    void Init(Vector3 position, Vector3 velocity, float pickupRadius, bool useBouncyMaterial);
    void DisablePhysics() { SetPhysicsEnabled(false); }
    // Colours the effect and the outline of the item by its rarity.
    void InitColors(const Color& rarity, const Color& outline);
    void PlayEffect() { _effect->activeSelf(true); }
    bool IsWithinRadius(Vector3 origin) const {
        return Distance(Object().transform.position(), origin) <= _pickupRadius;
    }
    void LateUpdate() override;

    Handle<SceneObject> _effect, _container;
    Handle<Collider> _collider;
    Handle<Rigidbody> _rigidbody;
    float _bounciness = 0.5f; // of drops that are thrown out of a chest
    float _spinSpeed = 90;    // degrees a second

private:
    void SetPhysicsEnabled(bool isEnabled);

    float _pickupRadius = 0, _yaw = 0;
};
DESCRIBED(DropItemView)

// The body that carries a med kit; the template also has a DropItemView.
struct MedkitDrop final : Component {
    DropItemView& view() const { return Object().RequireComponent<DropItemView>(); }
};
DESCRIBED(MedkitDrop)

// Says how a drop that rests above the hero slides towards him. Lengths are in metres.
struct MoveToPlayerData final : Component {
    float _toPlayerVelocity = 0, _minHeightDifferenceWithPlayer = 0, _stopDistanceFromPlayer = 1;
};
DESCRIBED(MoveToPlayerData)

// Says where and how an object throws out its drops. Angles are in degrees.
struct DropPointInfo final : Component, IDropItemInfo {
    Vector3 dropPosition() const override { return _dropPointTransform->transform.position(); }
    Vector3 dropForward() const override { return ForwardOf(_dropPointTransform->transform); }
    float horAngleMax() const override { return _horAngleMax; }
    std::optional<Vector2> velocityMinMax() const override { return _velocityMinMax; }
    std::optional<Vector2> verAngleMinMax() const override { return _verAngleMinMax; }
    String dropVfxName() const override { return _dropVFX; }

    String _dropVFX; // the path of an effect, or none
    Handle<SceneObject> _dropPointTransform;
    float _horAngleMax = 0;
    std::optional<Vector2> _velocityMinMax, _verAngleMinMax; // override those of all drops
};
DESCRIBED(DropPointInfo)

// Gives all particle systems on and below the object this colour, but keeps their opacity.
void SetEffectColor(SceneObject& effect, const Color& color);
// Colours the ink line of the figures on and below the object. Throws when there is none.
void SetOutlineColor(SceneObject& object, const Color& color);

} // namespace Gameplay
