#pragma once

namespace Kvd::Ibo {

// How developers and tests pass by what a new player is shown. There is one, in the root scope; nothing of it is saved.
struct TutorialSwitches {
    // Both tutorials count as done, and each cutscene that plays only once as seen.
    bool skipsTutorial = false;
    // Those cutscenes play each time, also in a run of the launcher.
    bool repeatsCutscenes = false;
};

} // namespace Kvd::Ibo

using Kvd::Ibo::TutorialSwitches;
