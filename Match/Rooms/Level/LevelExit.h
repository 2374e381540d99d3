#pragma once
#include "Physics/Contacts.h"
#include "Scene/SceneObject.h"
#include "Streams/Subject.h"

namespace Engine {
class Animator;
}

namespace Gameplay {

// Anything that reacts when the exits of the room open.
struct LevelExitBase : Component {
    virtual void Activate() = 0;

    // Opens all exits of the loaded scenes.
    static void ActivateAll();
};
DESCRIBED(LevelExitBase)

// The trigger that ends the room. It fires once, at the first contact while it is open and not held.
struct LevelExit final : LevelExitBase, ITrigger {
    void Activate() override;
    void ProcessExit();
    bool isOpen() const { return _exitEnabled; }
    // Returns the object of the trigger, or nullptr when it has no collider.
    SceneObject* exitPointTransform() const;

    Handle<SceneObject> nextLevelObject; // shown while the exit is open; may be none
    std::function<bool()> isHeld;        // keeps the player in the room while it returns true; may be empty
    const Subject<> OnExit;

private:
    void Awake() override;
    void OnTriggerEnter(Collider&) override { ProcessExit(); }
    void OnTriggerStay(Collider&) override { ProcessExit(); }

    bool _exitEnabled = false, _exited = false;
};
DESCRIBED(LevelExit)

// Shows an object once the exits are open.
struct LevelExitFx final : LevelExitBase {
    void Activate() override { gameObject->activeSelf(true); }

    Handle<SceneObject> gameObject;

private:
    void Awake() override { gameObject->activeSelf(false); }
};
DESCRIBED(LevelExitFx)

// A door that an animator opens.
struct LevelExitWall final : LevelExitBase {
    void Activate() override;

    Handle<Animator> animator;
    String triggerName;
};
DESCRIBED(LevelExitWall)

} // namespace Gameplay
