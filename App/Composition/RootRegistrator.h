#pragma once
#include "Clocks/TimeManager.h"
#include "DI/Container.h"

namespace Kvd::Ibo::RootRegistrator {

// The services that live as long as the program. The scope is also given a DeviceClock.
void RegisterRoot(Jub::DI::IScopeConfiguration& scope);

} // namespace Kvd::Ibo::RootRegistrator
