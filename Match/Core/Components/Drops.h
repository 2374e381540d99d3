#pragma once
#include "Core/Forward.h"

FORWARD(Gameplay, DropItemView)
FORWARD(Gameplay, IDropItemInfo)
FORWARD(Gameplay, IWeaponDrop)
FORWARD(Gameplay, MedkitDrop)

// What lies on the ground, and how it gets to the player.

namespace Gameplay::ECS::Components {

// Where drops leave this entity, and how.
struct DropItemInfoComponent {
    Handle<IDropItemInfo> dropItemInfo;
};

struct DropItemViewComponent {
    Handle<DropItemView> view;
    Ref<VisualDropItemRef> dropItemRef;
    float physicsMoveTimeLeft = 0; // until it can be taken
};

struct DropTimerComponent {
    float timeLeft = 0; // until it vanishes
};

// Draws a dropped weapon to the player.
struct DropMoveToPlayerComponent {
    Handle<SceneObject> transform;
    Handle<Rigidbody> rigidBody;
    Handle<SceneObject> playerTransform;
    float toPlayerVelocity = 0, minHeightDifferenceWithPlayer = 0, stopDistanceFromPlayerSqr = 0;
};

struct AbilitiesDropComponent {
    Ref<AbilitiesDropItemRef> abilitiesDropItemRef;
};

struct AmmoDropComponent {
    Ref<AmmoDropItemRef> ammoDropItemRef;
    bool ignore = false; // it stays where it lies
};

struct MasteryDropComponent {
    Ref<MasteryDropItemRef> masteryDropItemRef;
};

struct MedKitComponent {
    enum class State : int32_t { Waiting, Idle, Flying };

    Handle<MedkitDrop> medkitDrop;
    EntityId autoGatherEntityCharacterId; // flies to this character
    Ref<MedKitItemRef> itemRef;
    State state{};
    float time = 0; // in this state
};

struct WeaponDropComponent {
    Handle<IWeaponDrop> weaponDrop;
};

// The player takes no weapon while any entity has it.
struct TakingDropDisabledComponent {};

// Taking it goes on with the tutorial.
struct GameplayTutorialElementalDropComponent {};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components {

// The drop that the player would take now.
struct HighlightedWeaponDropComponent {
    EntityId weaponDropEntityId;
};

} // namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components
