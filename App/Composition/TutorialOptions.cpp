#include "Settings/TutorialSwitches.h"
#include "Startup/RootScopeEntry.h"
#include "Startup/StartOption.h"

namespace Roomfall {

static const RootScopeEntry tutorialSwitchesRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<TutorialSwitches>(); });

static const StartOption noTutorialOption("--no-tutorial",
    {.help = "play as if the tutorial were done and every cutscene seen",
        .apply = [](Jub::DI::IScope& root, const String&) { root.Resolve<TutorialSwitches>()->skipsTutorial = true; }});

static const StartOption cutscenesOption(
    "--cutscenes", {.help = "play cutscenes that were seen before, also with --play",
                       .apply = [](Jub::DI::IScope& root, const String&) {
                           root.Resolve<TutorialSwitches>()->repeatsCutscenes = true;
                       }});

} // namespace Roomfall
