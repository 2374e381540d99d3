#pragma once
#include "Startup/StartOption.h"

namespace Kvd::Cheats {

// --cheats. Without it no cheat menu is created.
extern const StartOption cheatsOption;

} // namespace Kvd::Cheats
