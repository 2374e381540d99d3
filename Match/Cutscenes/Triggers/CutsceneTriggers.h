#pragma once
#include "Core/MatchSystem.h"
#include "Cutscenes/Cutscene.h"
#include "Diagnostics/Log.h"
#include "Physics/Contacts.h"
#include "Records/Forward/Combat.h"
#include "Reference/TextIds.h"
#include "Scene/Application.h"

// Components of a room's scene that start its cutscenes, each at most once in a match.
namespace Kvd::Features::Gameplay::Cutscenes {

struct CutsceneTrigger : Component {
    Handle<Engine::Director> director;
};
DESCRIBED(CutsceneTrigger)

// A bot of this type spawns. It stays idle until the cutscene ends.
struct CutsceneBotSpawnTrigger final : CutsceneTrigger {
    BotType botType{};
    bool onlyBosses = false; // a boss may have the type of an ordinary bot

    String triggerKey() const;
};
DESCRIBED(CutsceneBotSpawnTrigger)

// The player is dead for good. The end of the match waits for the cutscene.
struct CutsceneDeathTrigger final : CutsceneTrigger {
    float deathCutsceneDelay = 10; // the longest wait, in seconds
};
DESCRIBED(CutsceneDeathTrigger)

// Something enters the trigger collider of its object.
struct CutscenePhysicalTrigger final : CutsceneTrigger, ITrigger {
    bool triggered = false;

    void OnTriggerEnter(Collider&) override { triggered = true; }
};
DESCRIBED(CutscenePhysicalTrigger)

// The first room of a region starts, or its last room is cleared.
struct CutsceneRegionTrigger final : CutsceneTrigger {
    enum class TriggerWhen : int32_t { RegionStart, RegionCleared };

    TriggerWhen triggerWhen{};
    GameplayType gameplayType{};
    int32_t regionRefOrderN = 0;

    String triggerKey() const;
};
DESCRIBED(CutsceneRegionTrigger)
DESCRIBED(CutsceneRegionTrigger::TriggerWhen)

// Watches one bot of a tutorial scenario.
struct CutsceneTutorialBotTrigger : CutsceneTrigger {
    BotType botType{}; // None is any
    bool withElementalShield = false;
    EntityRefId scenarioId; // empty is any
};
DESCRIBED(CutsceneTutorialBotTrigger)

// The player kills the bot in the required way.
struct CutsceneTutorialBotDeathTrigger final : CutsceneTutorialBotTrigger {
    bool killedWithElementalWeapon = false;
    EntityRefId modifierRefId; // the player has it until then; may be empty
};
DESCRIBED(CutsceneTutorialBotDeathTrigger)

// The player has shot at the bot so often, or the match has lasted so long.
struct CutsceneTutorialBotShootCountTrigger final : CutsceneTutorialBotTrigger {
    int32_t shootCount = 0;
    int32_t maxWaitTimeSeconds = 0;
};
DESCRIBED(CutsceneTutorialBotShootCountTrigger)

// Drops a weapon in front of the player when a signal of a timeline calls it.
struct WeaponDropSignalReceiver final : Component {
    EntityRefId weaponRefId;
    bool showNavigationLine = false;
    bool isSignalReceived = false;

    void OnSignalReceived() { isSignalReceived = true; }
};
DESCRIBED(WeaponDropSignalReceiver)

// The base of the system of one kind of trigger. A cutscene has the component `Attached` until its trigger fires.
template<class Trigger, class Attached> class CutsceneTriggerSystemBase : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Initialize() final {
        if (!Application::IsThere()) return;
        for (Trigger* trigger : Application::Get().FindComponents<Trigger>()) {
            if (const GameEntity cutscene = FindCutsceneByDirector(_contexts.game, trigger->director.Get()))
                Attach(cutscene, *trigger);
            else
                LOG(Warn, "The trigger {0} points to the director {1}, which has no cutscene entity", trigger->Object(),
                    trigger->director ? trigger->director->Object().name : String("null"));
        }
    }

protected:
    virtual void Attach(GameEntity cutscene, Trigger& trigger) { cutscene.Replace<Attached>(&trigger); }
    static void Fire(GameEntity cutscene) {
        cutscene.Set<CutsceneTriggeredComponent>(true);
        cutscene.Remove<Attached>();
    }

    const GameGroup _cutscenes = _contexts.game.GetGroup<AllOf<CutsceneComponent, Attached>>();
};

} // namespace Kvd::Features::Gameplay::Cutscenes
