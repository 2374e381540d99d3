#pragma once

namespace Kvd::Ibo {

// Switches with which developers and tests skip what a new player is shown. There is one, in the root scope; nothing of
// it is saved.
struct TutorialSwitches {
    // Count both tutorials as done, and each cutscene that plays only once as seen?
    bool skipsTutorial = false;
    // Play the cutscenes that play only once each time, also in a run of the launcher?
    bool repeatsCutscenes = false;
};

} // namespace Kvd::Ibo

using Kvd::Ibo::TutorialSwitches;
