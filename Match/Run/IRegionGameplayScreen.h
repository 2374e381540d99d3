#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Gameplay {

// What the player sees and hears of a run around its rooms: the music and the loading screen.
struct IRegionGameplayScreen {
    virtual ~IRegionGameplayScreen() = default;

    // Starts the music.
    virtual void BeginPlay() = 0;
    // Completes when the loading screen covers the room.
    virtual Async<> ShowLoading(CancellationToken token) = 0;
    // Closes any loading screen, also one that the starter of the run has opened.
    virtual void CloseLoading() = 0;
    // Stops the music. Calling it again does nothing.
    virtual void EndPlay() = 0;
};

} // namespace Gameplay
