#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Rooms.h"

// Questions and requests that concern the whole match.
namespace Gameplay {

// The match is paused while any key holds it. A key holds once, and releasing it again does nothing. A key is any
// address that identifies the holder, such as a view model or a system.
void HoldPause(SingletonContext& singleton, const void* key);
void ReleasePause(SingletonContext& singleton, const void* key);

// Ends the room in this frame. The last request stands.
void RequestMatchEnd(SingletonContext& singleton, RoomEndReasonTypes reason);
inline void RestartRoom(SingletonContext& singleton) { RequestMatchEnd(singleton, RoomEndReasonTypes::Restart); }

bool IsScenarioCompleteOrReadyToComplete(SingletonContext& singleton);
// Returns the index of the room whose guests come next: this one, unless they have all been here.
int32_t GetNextFight(SingletonContext& singleton);
// Will any more guests with shields come in this run?
bool HasShieldsAhead(SingletonContext& singleton);
// A won horde event ends by itself a moment later, whatever happens to the hero.
bool IsHordeEventWon(SingletonContext& singleton);
Ref<MapRef> GetCurrentMapRef(SingletonContext& singleton);
// Has the map a level to load and a scenario? Tutorial and test maps have neither.
bool HaveGameplayOnCurrentMap(SingletonContext& singleton);

// A cutscene hides the hero's hands, and with them goes what belongs to the fight.
bool AreHandsHidden(GameContext& game);

// Returns the length of the running pass in seconds: the frame, or the physics step.
float GetPassDeltaTime(EventsContext& events);

} // namespace Gameplay
