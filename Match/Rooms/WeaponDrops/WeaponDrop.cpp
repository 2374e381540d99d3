#include "Rooms/WeaponDrops/WeaponDrop.h"

#include "Core/Components/Drops.h"
#include "Physics/Casts.h"
#include "Records/GameplayConfig.h"
#include "Text/Format.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

DESCRIBE(WeaponDropBase, BASE(Component) FIELDS(_weaponRoot, _rarityEffectRoot, _elementalEffectRoot, _collider))
DESCRIBE(WeaponDrop, BASE(WeaponDropBase) FIELDS(_rigidBody, _repelRadius, _repelForce))
DESCRIBE(WeaponsRoomDrop, BASE(WeaponDropBase) FIELDS(subscribersParts))
DESCRIBE(WeaponDropPoint, BASE(Component) FIELDS(_id))
DESCRIBE(DropItemTakeType, VALUES(Free, Subscription))
DESCRIBE(WeaponSpawnPoint, BASE(Component) FIELDS(_order, _type))

void WeaponDropBase::Init(std::shared_ptr<WeaponDropData> data, const GameplayCommonRef& config) {
    Object().name = Format("WeaponDrop_{0}", data->weaponRef()->id);
    _weaponDropData = std::move(data);
    _pickupRadius = config.dropPickupRadius;
    _stepOnRadius = config.weaponDropStepOnRadius;
}

bool WeaponDropBase::VisibleByCamera(const Ray& view) const {
    return Distance(Object().transform.position(), view.origin) <= _pickupRadius &&
           Handle<Collider>(
               Physics::Raycast(view, _pickupRadius, 1 << Common::LayerConsts::IgnoreRaycastLayer).collider) ==
               _collider;
}

void WeaponDrop::Place(const DropItemEventComponent& request) {
    Object().transform.position(request.position);
    Object().transform.rotation({});
    _rigidBody->ResetInertia();
    _rigidBody->velocity = request.velocity;
}

void WeaponsRoomDrop::Place(const DropItemEventComponent& request) {
    weaponDropData()->dropPointTransform = request.dropPointTransform;
    Object().transform.position(request.dropPointTransform->transform.position());
    Object().transform.rotation(request.dropPointTransform->transform.rotation());
    subscribersParts->activeSelf(request.takeType == DropItemTakeType::Subscription);
}

WeaponDropBase& GetWeaponDropObject(GameEntity drop) {
    return dynamic_cast<WeaponDropBase&>(*drop.Get<WeaponDropComponent>().weaponDrop);
}

} // namespace Gameplay
