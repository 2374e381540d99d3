#include "Rooms/Drops/DropItemView.h"

#include "Models/Figure.h"
#include "Particles/ParticleSystem.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Gameplay {

DESCRIBE(DropItemView, BASE(Component) FIELDS(_effect, _container, _collider, _rigidbody, _bounciness, _spinSpeed))
DESCRIBE(MedkitDrop, BASE(Component))
DESCRIBE(MoveToPlayerData,
    BASE(Component) FIELDS(_toPlayerVelocity, _minHeightDifferenceWithPlayer, _stopDistanceFromPlayer))
DESCRIBE(DropPointInfo,
    BASE(Component) FIELDS(_dropVFX, _dropPointTransform, _horAngleMax, _velocityMinMax, _verAngleMinMax))

void DropItemView::Init(Vector3 position, Vector3 velocity, float pickupRadius, bool useBouncyMaterial) {
    Object().transform.position(position);
    _collider->bounciness = useBouncyMaterial ? _bounciness : 0;
    SetPhysicsEnabled(true);
    _rigidbody->ResetInertia();
    _rigidbody->velocity = velocity;
    _pickupRadius = pickupRadius;
    _yaw = Random::Range(0.f, 360.f);
    _effect->activeSelf(false);
}

void DropItemView::SetPhysicsEnabled(bool isEnabled) {
    _collider->enabled(isEnabled);
    _rigidbody->isKinematic = !isEnabled;
}

void DropItemView::InitColors(const Color& rarity, const Color& outline) {
    SetEffectColor(*_effect, rarity);
    SetOutlineColor(*_container, outline);
}

void DropItemView::LateUpdate() {
    _yaw = std::fmod(_yaw + _spinSpeed * Application::Get().GetTime().delta, 360.f);
    _container->transform.rotation(Quaternion::Euler({0, _yaw, 0}));
}

void SetEffectColor(SceneObject& effect, const Color& color) {
    for (ParticleSystem* system : effect.GetComponentsInChildren<ParticleSystem>(true))
        system->startColor = Color{color.r, color.g, color.b, system->startColor.min.a};
}

void SetOutlineColor(SceneObject& object, const Color& color) {
    const std::vector<Figure*> figures = object.GetComponentsInChildren<Figure>(true);
    if (figures.empty()) throw Exception("Cannot get outline component from " + object.name);
    for (Figure* figure : figures) figure->inkColor = color;
}

} // namespace Gameplay
