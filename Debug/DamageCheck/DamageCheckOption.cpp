#include "DamageCheck/DPSCheckingConfigWindowViewModel.h"
#include "Startup/StartOption.h"

namespace Kvd::Features::DPSChecking {

static Async<> OpenDamageCheck(Jub::DI::IScope& meta, String) {
    (*meta.Resolve<ShowDPSCheckingConfigWindow>())({}).Detach();
    co_return;
}

static const StartOption damageCheckOption(
    "--damage-check", {.help = "try a hero's build on a standing bot", .afterStart = OpenDamageCheck});

} // namespace Kvd::Features::DPSChecking
