/*
 * Defines the start option and the help text for it.
 */
#include "Cheats/CheatsOption.h"

namespace Kvd::Cheats {

const StartOption cheatsOption("--cheats", {.help = "create the cheat menus, which the ` key or three fingers open"});

} // namespace Kvd::Cheats
