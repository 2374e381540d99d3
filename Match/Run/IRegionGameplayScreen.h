#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Gameplay {

// What the player sees and hears of a run around its rooms: cameras, music, the back button and the loading screen.
struct IRegionGameplayScreen {
    virtual ~IRegionGameplayScreen() = default;

    virtual void SetGameplayMode() = 0;
    // Starts the music and holds the back button.
    virtual void BeginPlay() = 0;
    // Completes when the loading screen covers the room.
    virtual Async<> ShowLoading(CancellationToken token) = 0;
    // Closes any loading screen, also one that the starter of the run has opened.
    virtual void CloseLoading() = 0;
    // Undoes SetGameplayMode and BeginPlay. Calling it again does nothing.
    virtual void EndPlay() = 0;
};

} // namespace Gameplay
