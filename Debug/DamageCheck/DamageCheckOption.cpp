#include "DamageCheck/DPSCheckingConfigWindowViewModel.h"
#include "Settings/TutorialSwitches.h"
#include "Startup/StartOption.h"

namespace Kvd::Features::DPSChecking {

// A new player's game would start with the tutorial match, which hides the window.
static void SkipTutorial(Jub::DI::IScope& root, const String&) {
    root.Resolve<TutorialSwitches>()->skipsTutorial = true;
}

static Async<> OpenDamageCheck(Jub::DI::IScope& meta, String) {
    (*meta.Resolve<ShowDPSCheckingConfigWindow>())({}).Detach();
    co_return;
}

static const StartOption damageCheckOption("--damage-check",
    {.help = "try a hero's build on a standing bot", .apply = SkipTutorial, .afterStart = OpenDamageCheck});

} // namespace Kvd::Features::DPSChecking
