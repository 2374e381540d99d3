#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

FORWARD(Gameplay, CameraShakeInfo)
FORWARD(Gameplay, IFirstPersonView)
FORWARD(Gameplay, IMinimapMarkerView)
FORWARD(Gameplay, INavigationLineView)

// Components that only the player's character has: aiming, camera, death and revive.

namespace Gameplay::ECS::Components {

// What the player aims at.
struct AimPointComponent {
    Vector3 worldPosition;
    EntityId currentTarget;
    Handle<SceneObject> targetPartTransform;
    std::optional<Vector3> targetPartTransformLocalPosition; // the point on that part
};

// What the middle of the screen points at in this frame.
struct PlayerCameraRaycastHitComponent {
    EntityId targetId;
    bool isPartHit = false;
    Handle<SceneObject> partTransform;
    float hitDistance = 0;
};

struct AimingComponent {};

// Disables aiming while any entity has it.
struct AimingDisabledComponent {};

struct AutoAimComponent {
    float autoAimTimeNoInput = 0; // since the player aimed by hand
    float autoAimTimeHidden = 0;  // since the target was seen
    Vector2 autoAimMagnetCoef;    // factor on the input, 1 without a target
};

// Disables aim assistance while any entity has it.
struct AutoAimingDisabledComponent {};

// A crosshair that overrides the weapon's.
struct OverriddenCrosshairComponent {
    CrosshairType crosshairType{};
};

struct FirstPersonViewComponent {
    Handle<IFirstPersonView> firstPersonView;
};

struct CameraComponent {
    Handle<Camera> camera;
};

// One camera shake, on an entity of its own.
struct CameraShakeComponent {
    float strength = 0, startTime = 0, duration = 0;
    std::shared_ptr<CameraShakeInfo> shakeInfo;
};

struct PlayerDeathReviveProcessComponent {
    DeathReviveState state{};
    float stateChangeTime = 0; // when the next state begins
    bool enemiesWasKilled = false, playerHealthWasUpdated = false;
};

// The state of death and revive, as the views show it.
struct PlayerDeathReviveViewStateComponent {
    DeathReviveViewState state{};
    bool stateChangedProcessed = false;
    float stateChangedTime = 0;
};

struct ReviveProhibitedComponent {};

// The entity that hides the HUD while the player dies.
struct DeathHudInvisibilityComponent {
    static constexpr bool IsUnique = true;
};

// Hides the HUD while any entity has it.
struct HudInvisibilityRequestedComponent {};

// The number of hide requests for each HUD element; it is visible at 0.
struct ElementActivitiesComponent {
    static constexpr bool IsUnique = true;

    Map<ElementType, int32_t> elementActivities;
};

// The HUD entity that shows this entity's passive effect.
struct PassiveHUDVFXIdComponent {
    EntityId id;
};

struct NavigationLineViewComponent {
    Handle<INavigationLineView> navigationLineView;
};

struct HordePointsComponent {
    int32_t points = 0;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Cutscenes::Components {

// The first-person view is hidden while any entity has it.
struct HideFpvRequestedComponent {};

} // namespace Kvd::Features::Gameplay::Cutscenes::Components

namespace Kvd::Features::Gameplay::Minimap::Runtime::Components {

// Not used by the game.
struct MinimapMarkerViewComponent {
    Handle<IMinimapMarkerView> view;
};

struct IgnoredByMinimapViewComponent {};

} // namespace Kvd::Features::Gameplay::Minimap::Runtime::Components

namespace Kvd::Features::Gameplay::Voiceover::Components {

struct HeroVoiceoverComponent {
    static constexpr bool IsUnique = true;

    Ref<HeroVoiceoverRef> heroVoiceoverRef;
    EntityId masterCharacterId; // the speaker
};

} // namespace Kvd::Features::Gameplay::Voiceover::Components
