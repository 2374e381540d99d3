#pragma once
#include "Core/Forward.h"

FORWARD(Gameplay, CutsceneBotSpawnTrigger)
FORWARD(Gameplay, CutsceneDeathTrigger)
FORWARD(Kvd::Features::Gameplay::Cutscenes::Presentation, CutsceneDialogViewModel)
FORWARD(Gameplay, CutscenePhysicalTrigger)
FORWARD(Gameplay, CutsceneRegionTrigger)
FORWARD(Gameplay, CutsceneTutorialBotDeathTrigger)
FORWARD(Gameplay, CutsceneTutorialBotShootCountTrigger)
FORWARD(Gameplay, HideFpvBindingTarget)
FORWARD(Gameplay, HudControlBindingTarget)
FORWARD(Gameplay, ITutorialCutScenesView)
FORWARD(Gameplay, SpeechBubbleBindingTarget)
FORWARD(Kvd::Features::Gameplay::SpeechBubbles::Presentation, SpeechBubbleDialogViewModel)
FORWARD(Gameplay, TimeDilationBindingTarget)
FORWARD(Gameplay, WeaponDropSignalReceiver)

// Components of the tutorial match and of cutscenes.

namespace Gameplay::ECS::Components {

struct TutorialComponent {
    static constexpr bool IsUnique = true;

    GameplayTutorialCommonStep currentTutorialStep{};
    std::optional<Vector3> lastCameraForward;
    float angleSum = 0; // how far the camera was turned
    bool levelTriggerEntered = false;
    Handle<ITutorialCutScenesView> cutScenesView;
    EntityId botEntityId; // whose death ends a step
};

struct TutorialTimerComponent {
    float time = 0; // time left in the step
};

struct TutorialCacheComponent {
    static constexpr bool IsUnique = true;

    Handle<SceneObject> arrowObject, arrowObject2, markerObject;
    List<Handle<SceneObject>> botArrowObjects;
};

// Where the tutorial sends the player.
struct CurrentMarkerComponent {
    EntityId markerId;
};

} // namespace Gameplay::ECS::Components

namespace Kvd::Features::Gameplay::Cutscenes::Components {

struct CutsceneComponent {
    Handle<Engine::Director> playableDirector;
};

// Marks a cutscene that starts now.
struct CutsceneTriggeredComponent {};

// An event that is delayed until the cutscene is over.
struct CutsceneDelayedEventIdComponent {
    EntityId delayedEventId;
};

// The dialog of a cutscene that hides the HUD.
struct CutsceneDialogComponent {
    std::shared_ptr<CutsceneDialogViewModel> viewModel;
};

struct CutsceneHideFpvComponent {
    std::shared_ptr<HideFpvBindingTarget> hideFpvBindingTarget;
};

struct CutsceneHudControlComponent {
    std::shared_ptr<HudControlBindingTarget> hudControlBindingTarget;
};

struct CutsceneSpeechBubbleComponent {
    std::shared_ptr<SpeechBubbleBindingTarget> speechBubbleBindingTarget;
};

struct SpeechBubbleDialogComponent {
    std::shared_ptr<SpeechBubbleDialogViewModel> dialog;
};

struct CutsceneTimeDilationComponent {
    std::shared_ptr<TimeDilationBindingTarget> timeDilationBindingTarget;
};

struct CutscenePhysicalTriggerComponent {
    Handle<CutscenePhysicalTrigger> cutscenePhysicalTrigger;
};

struct CutsceneRegionTriggerComponent {
    Handle<CutsceneRegionTrigger> cutsceneRegionTrigger;
};

struct CutsceneBotSpawnTriggerComponent {
    Handle<CutsceneBotSpawnTrigger> cutsceneBotSpawnTrigger;
};

struct CutsceneDeathTriggerComponent {
    Handle<CutsceneDeathTrigger> cutsceneDeathTrigger;
};

struct CutsceneTutorialBotDeathTriggerComponent {
    Handle<CutsceneTutorialBotDeathTrigger> cutsceneTutorialBotDeathTrigger;
    EntityId botId;
    EntityId modifierId; // the player has it until then
    bool isDead = false;
};

// Marks a bot whose death cutscene has started.
struct CutsceneTutorialBotDeathTriggeredComponent {
    Handle<CutsceneTutorialBotDeathTrigger> cutsceneTutorialBotDeathTrigger;
};

struct CutsceneTutorialBotShootCountTriggerComponent {
    Handle<CutsceneTutorialBotShootCountTrigger> cutsceneTutorialBotShootCountTrigger;
    float startTime = 0;
    EntityId botId;
    int32_t shootCount = 0;
};

struct WeaponDropSignalReceiverComponent {
    Handle<WeaponDropSignalReceiver> weaponDropSignalReceiver;
    bool isTriggered = false;
};

} // namespace Kvd::Features::Gameplay::Cutscenes::Components
