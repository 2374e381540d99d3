/*
 * Keeps the progress of the tutorial and ties cutscenes to entities. The tutorial part stores the
 * current step with what its conditions measure, such as camera turning, a timer or a bot's death.
 * The cutscene part holds the director, the view models of dialogs, the targets that a timeline
 * controls and the triggers, some with the state that their condition needs.
 */
#pragma once
#include "Core/Forward.h"

// Some of these types live in namespaces that don't enclose the structs below, such as Timeline,
// yet the structs use their bare names. They rely on Core/Forward.h to make those names visible.
FORWARD(Kvd::Features::Gameplay::Cutscenes, CutsceneBotSpawnTrigger)
FORWARD(Kvd::Features::Gameplay::Cutscenes, CutsceneDeathTrigger)
FORWARD(Kvd::Features::Gameplay::Cutscenes::Presentation, CutsceneDialogViewModel)
FORWARD(Kvd::Features::Gameplay::Cutscenes, CutscenePhysicalTrigger)
FORWARD(Kvd::Features::Gameplay::Cutscenes, CutsceneRegionTrigger)
FORWARD(Kvd::Features::Gameplay::Cutscenes, CutsceneTutorialBotDeathTrigger)
FORWARD(Kvd::Features::Gameplay::Cutscenes, CutsceneTutorialBotShootCountTrigger)
FORWARD(Kvd::Features::Gameplay::Cutscenes::Timeline, HideFpvBindingTarget)
FORWARD(Kvd::Features::Gameplay::Cutscenes::Timeline, HudControlBindingTarget)
FORWARD(Kvd::Features::Gameplay::Tutorial::Runtime::Components, ITutorialCutScenesView)
FORWARD(Kvd::Features::Gameplay::Cutscenes::Timeline, SpeechBubbleBindingTarget)
FORWARD(Kvd::Features::Gameplay::SpeechBubbles::Presentation, SpeechBubbleDialogViewModel)
FORWARD(Kvd::Features::Gameplay::Cutscenes::Timeline, TimeDilationBindingTarget)
FORWARD(Kvd::Features::Gameplay::Cutscenes, WeaponDropSignalReceiver)

// Components of the tutorial match and of cutscenes.

namespace Gameplay::ECS::Components {

struct TutorialComponent {
    static constexpr bool IsUnique = true;

    GameplayTutorialCommonStep currentTutorialStep{};
    // Empty until a direction has been stored, because a turn can be measured only between two
    // directions.
    std::optional<Vector3> lastCameraForward;
    float angleSum = 0; // how far the camera was turned
    bool levelTriggerEntered = false;
    Handle<ITutorialCutScenesView> cutScenesView;
    EntityId botEntityId; // whose death ends a step
};

// A new timer holds 0, which is the same as one that has run out, so set the time when adding it.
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
    // Just an id, so the event's entity has to exist until the cutscene is over.
    EntityId delayedEventId;
};

// The dialog of a cutscene that hides the HUD.
struct CutsceneDialogComponent {
    std::shared_ptr<CutsceneDialogViewModel> viewModel;
};

// The shared pointer keeps the binding target alive as long as this component exists, even if its
// other holders let go. The same goes for the other binding targets below.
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

// This trigger and the three after it store nothing but the handle. The tutorial triggers further
// down also keep the progress of their condition in the component.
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
    // Kept so that exactly this modifier can be found again when it has to be removed.
    EntityId modifierId; // the player has it until then
    bool isDead = false;
};

// Marks a bot whose death cutscene has started.
struct CutsceneTutorialBotDeathTriggeredComponent {
    // The same kind of handle as in the component above, but stored on the bot, so the trigger can
    // be reached from there.
    Handle<CutsceneTutorialBotDeathTrigger> cutsceneTutorialBotDeathTrigger;
};

struct CutsceneTutorialBotShootCountTriggerComponent {
    Handle<CutsceneTutorialBotShootCountTrigger> cutsceneTutorialBotShootCountTrigger;
    // A point in time and not a duration: with a start at 12 and the same clock now at 15, 3 have
    // passed.
    float startTime = 0;
    EntityId botId;
    int32_t shootCount = 0;
};

struct WeaponDropSignalReceiverComponent {
    Handle<WeaponDropSignalReceiver> weaponDropSignalReceiver;
    bool isTriggered = false;
};

} // namespace Kvd::Features::Gameplay::Cutscenes::Components
