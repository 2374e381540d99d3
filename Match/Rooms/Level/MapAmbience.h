#pragma once
#include "Records/Forward/Events.h"
#include "Records/Forward/Rooms.h"

// What the time of day and the weather choose of a map.
namespace Gameplay {

struct GameplayOptions;

// Returns the options' own mode, else that of the first mutator that has one.
EnvironmentMode GetEnvironmentMode(const GameplayOptions& options);
// Throws when the map has no scene for the mode.
String GetSceneName(const MapRef& map, EnvironmentMode mode);
// Returns the base sound of the set and that of the mode, which a room plays all the time. The set may be none.
List<String> GetAmbientSounds(Ref<AmbientSfxSetRef> set, EnvironmentMode mode);

} // namespace Gameplay
