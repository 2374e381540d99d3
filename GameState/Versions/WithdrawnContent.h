#pragma once
#include "Types/Set.h"

namespace Kvd::GameStateConversionSystem::Conversion {

// The ids of past seasons and events that version 2.4.0 has no more.
const Set<String>& WithdrawnContent();

} // namespace Kvd::GameStateConversionSystem::Conversion
