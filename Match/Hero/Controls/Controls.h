#pragma once
#include "Core/Contexts.h"

// The virtual axes and buttons of a match. Touch controls and the keyboard write them, and systems read them.
namespace Gameplay::Controls {

// Walking, inside the unit disc.
inline const String Horizontal = "Horizontal", Vertical = "Vertical";
// Looking, in degrees in this frame; positive is right and up.
inline const String RotateX = "RotateX", RotateY = "RotateY";

// A press stays until a system takes it.
inline const String Reload = "Reload", Interact = "Interact", Pause = "Pause";
inline const std::array<String, 2> Skills = {"Skill1", "Skill2"};
inline const std::array<String, 3> Weapons = {"Weapon1", "Weapon2", "Weapon3"};

// Whether the match has controls. A match without a HUD has none, and its hero is driven from outside.
bool AreThere(Contexts& contexts);

void Press(const String& button);
// Returns whether a press waits to be taken.
bool IsPressed(const String& button);
// Returns whether the button was pressed since the last call.
bool TakePress(const String& button);

Vector2 GetMove();
// Returns nothing while the player drags neither the look pad nor the mouse.
std::optional<Vector2> GetLook(Contexts& contexts);

} // namespace Gameplay::Controls
