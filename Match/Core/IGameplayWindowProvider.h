#pragma once
#include "Records/Forward/Combat.h"

namespace Gameplay {

// The dialogs of a match that the rules below the HUD open or wait for. One provider serves one room; destroying it
// closes its dialogs.
struct IGameplayWindowProvider {
    virtual ~IGameplayWindowProvider() = default;

    // The window pauses the match while it is open.
    virtual void ShowPauseWindow(GameplayType type) = 0;
    // The window answers with a ProcessReviveEvent or a PlayerReviveCancelledEvent.
    virtual void ShowReviveWindow(GameplayType type) = 0;
    // Returns how many dialogs wait for the player's answer. Captions such as the stage intro don't count.
    virtual int32_t GetDialogsCount() const = 0;
    // Returns whether a cutscene has the controls, or had them a moment ago: a press may still be meant for it.
    virtual bool HasCutscene() const = 0;
};

} // namespace Gameplay
