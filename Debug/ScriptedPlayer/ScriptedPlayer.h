#pragma once
#include "Core/Contexts.h"
#include "Input/Input.h"
#include "Scene/Component.h"

namespace Roomfall {

// Plays whichever room is running, by keys and mouse alone. It fights the nearest enemy from a distance, collects what
// lies around, uses chests, goes to the exit, and answers dialogs. In the tutorial it does what the hints say. It draws
// no random numbers, so it plays the same room in the same way.
class ScriptedPlayer final : public Component, public ILateUpdate {
public:
    float aimError = 1;       // the most that its aim wanders off, in degrees
    float turnSpeed = 360;    // degrees per second
    float keptDistance = 6;   // from enemies, in metres
    bool standsStill = false; // while it fights
    bool dashes = true, usesSkill = true, entersExit = true;
    // Captions of buttons that it presses in dialogs: the first one that is there, or else the last button that doesn't
    // give up.
    List<String> answers;

private:
    // What it does in one frame.
    struct Intent {
        std::optional<Vector3> lookAt;
        Vector3 walk; // a direction, or zero
        Key pressed = Key::None;
    };

    void LateUpdate() override;
    void OnDisable() override { Hold({}); }

    // Returns whether a dialog is open.
    bool AnswerDialog();
    Intent Decide(Contexts& contexts, GameEntity hero);
    Intent FollowHint(Contexts& contexts, GameEntity hero);
    Intent Fight(Contexts& contexts, GameEntity hero, GameEntity enemy);
    Intent Loot(Contexts& contexts, GameEntity hero);
    Intent WalkTo(GameEntity hero, Vector3 goal) const;
    // Returns the wanted direction, or another one for a moment when that has led nowhere.
    Vector3 LeaveDeadEnd(GameEntity hero, Vector3 walk);
    void Turn(GameEntity hero, Vector3 lookAt) const;
    void Act(GameEntity hero, const Intent& intent);
    // Holds these keys down and releases all others.
    void Hold(std::vector<Key> keys);

    std::vector<Key> _held;
    float _time = 0;       // in this room
    float _dialogTime = 0; // since the dialog opened, or the last answer
    float _side = 1;       // it circles enemies to the right (1) or left (-1)
    float _lootTime = 0;   // spent on looting since the last fight
    float _unseenTime = 0; // when the enemy was last out of sight
    struct {
        Vector3 place;
        float time = 0; // when it came there
        float detourEnd = 0, detourAngle = 0;
    } _progress; // in walking
};
DESCRIBED(ScriptedPlayer)

} // namespace Roomfall
