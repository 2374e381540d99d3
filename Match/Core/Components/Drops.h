#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Items.h"

FORWARD(Gameplay, DropItemView)
FORWARD(Gameplay, IDropItemInfo)
FORWARD(Gameplay, IWeaponDrop)
FORWARD(Gameplay, MedkitDrop)

// Components of dropped items and of picking them up.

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

// Pulls a dropped weapon to the player.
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
    float time = 0; // time in this state
};

struct WeaponDropComponent {
    Handle<IWeaponDrop> weaponDrop;
};

// Disables picking up weapons while any entity has it.
struct TakingDropDisabledComponent {};

// Marks a drop whose pick-up advances the tutorial.
struct GameplayTutorialElementalDropComponent {};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components {

// The weapon drop that the player can pick up now.
struct HighlightedWeaponDropComponent {
    EntityId weaponDropEntityId;
};

} // namespace Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components
