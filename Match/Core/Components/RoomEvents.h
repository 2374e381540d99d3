#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Items.h"
#include "Records/Forward/Rooms.h"

FORWARD(Kvd::Features::Gameplay::Drop::Presentation, IWeaponDropData)
FORWARD(Kvd::Features::Gameplay::Abilities, SelectAbilityDialogParameters)

// Events of drops, room progress and the HUD.

namespace Gameplay::ECS::Components {

// Requests a roll for drops.
struct DropTriggerComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityRefId triggerId; // the record whose drop counters decide
    Vector3 triggerPosition;
    float dropDelay = 0;      // between two items
    EntityId triggerEntityId; // the victim, or the chest
};

// One item drops.
struct DropItemEventComponent {
    EntityId autoPickUpEntityCharacterId; // the character that gets it; may be none
    Ref<DropItemRef> dropItem;
    int64_t count = 0;
    Vector3 position, velocity;
    Handle<SceneObject> dropPointTransform; // a fixed place, or none
    DropItemTakeType takeType{};
    bool ignore = false;           // ammunition that stays where it lies
    std::optional<float> lifeTime; // none for ever
};

// The object that dropped the item.
struct DropItemTriggerObjectComponent {
    EntityId triggerObjectEntityId;
    bool isLastDrop = false, isFirstBossDrop = false;
};

// A weapon that the player has discarded.
struct WeaponDropItemEventComponent {
    std::shared_ptr<WeaponConfiguration> weaponConfig;
    int32_t ammoAmount = 0, clipSize = 0;
};

struct AmmoDropTakeEventComponent {
    Ref<AmmoDropItemRef> dropItemRef;
};

struct AutoCollectDropEventComponent {};

struct CameraShakeEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    String id; // name of the shake
    Vector3 position;
};

struct ElementActivityChangeEventComponent {
    ElementType elementType{};
    bool activity = false; // show, or hide
};

struct EnrageDetonationStartedEventComponent {};
struct EnrageTimerStartedEventComponent {};
struct EnrageTimerStoppedEventComponent {};

// Marks a drop event of the tutorial.
struct GameplayTutorialElementalDropEventComponent {};

struct HUDVfxEventComponent {
    HUDVFXType vfxType{};
    EntityId targetId;
};

struct MatchStartedEventComponent {};

struct MedkitTakenEventComponent {
    EntityId targetId;
    Ref<MedKitItemRef> itemRef;
    float characterHp = 0;
};

struct PlayerReviveCancelledEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;
};

struct ProcessReviveEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    Ref<ReviveRef> reviveRef;
};

// Requests the end of the room.
struct RequestMatchEndEventComponent {
    static constexpr EventLife Life = EventLife::NextPass;

    RoomEndReasonTypes roomEndReason{};
};

// Marks a drop that lies in the room from the start.
struct RoomDropItemComponent {};

// Shows a navigation line to the drop.
struct ShowDropNavigationLineComponent {};

struct ShowEquippedWeaponFanfareEventComponent {
    EntityRefId weaponRefId;
};

struct ShowOutOfAmmoEventComponent {};
struct ShowReviveScreenEventComponent {};

struct ShowSelectAbilityDialogEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    std::shared_ptr<SelectAbilityDialogParameters> parameters;
};

struct ShowVfxEventComponent {
    String prefabPath;
    Vector3 position;
    float size = 0; // of the parts that can be scaled
};

struct StageClearedEventComponent {};
struct StageIntroEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;
};

struct UpdateReloadButtonAmmoEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    Ref<AmmoRef> ammoRef;
};

struct UpdateWeaponAmmoSelectionComponent {
    AmmoTypes ammoType{};
};

struct UpdateWeaponButtonsEventComponent {};

struct UpdateWeaponButtonsSelectionEventComponent {
    WeaponSlot selectedSlot{};
};

struct WeaponDropTakeEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    std::shared_ptr<IWeaponDropData> weaponDropData;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Director::Components {

struct ScenarioCompletedEventComponent {
    Ref<BaseScenarioRef> scenarioRef;
};

} // namespace Kvd::Features::Gameplay::Director::Components

namespace Kvd::Features::Gameplay::InteractiveObjects::Components {

struct ShowVIPChestSubscriptionDialogEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;
};

} // namespace Kvd::Features::Gameplay::InteractiveObjects::Components

namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components {

struct ShowSubscriptionGarageSlotDialogEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;

    EntityId weaponDropEntityId;
};

struct UpdateSubscriptionObjectsViewsEventComponent {
    static constexpr EventLife Life = EventLife::UntilHandled;
};

} // namespace Kvd::Features::Gameplay::SubscriptionGarageSlot::Components

namespace Kvd::Features::Gameplay::Voiceover::Components {

struct VoiceoverEventComponent {
    Ref<VoiceoverRef> voiceoverRef;
};

} // namespace Kvd::Features::Gameplay::Voiceover::Components
