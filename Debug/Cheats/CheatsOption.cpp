#include "Cheats/CheatsOption.h"

#include "Environment/SkipConstants.h"

namespace Kvd::Cheats {

const StartOption cheatsOption("--cheats", {.help = "create the cheat menus, which the ` key or three fingers open",
                                               .apply = [](Jub::DI::IScope& root, const String&) {
                                                   root.Resolve<Ibo::SkipConstants>()->canSkipMaintenance = true;
                                               }});

} // namespace Kvd::Cheats
