#pragma once
#include "Launcher/LaunchChoices.h"

namespace Roomfall {

// The options for one of the choices: a dropdown of the launcher, and a name for --play.
struct LauncherList {
    String name;
    List<String> options;
    std::function<void(LaunchChoices& choices, int32_t index)> choose;
    int32_t initial = 0;
};

// The lists refer to the records, which must outlive them.
std::vector<LauncherList> GetLauncherLists(const IReference& reference);
// The list named "scenario", with the scenarios of this tag only. An empty tag means all.
LauncherList GetScenarioList(const IReference& reference, const String& tag);
// Returns the tags of the listed scenarios, sorted.
List<String> GetScenarioTags(const IReference& reference);

// Reads "hero=porter,room=3,seed=7". A name is that of a list, or seed, levelSeed, snapshot or dropCounters (0 or 1).
// A value is an option, or else a part of one: the first that has it. Other lists keep their initial option. Throws a
// FormatException that lists what is allowed.
LaunchChoices ParseLaunchChoices(const String& text, const IReference& reference);

} // namespace Roomfall
