#pragma once
#include "Types/Set.h"

namespace Kvd::GameStateConversionSystem::Conversion {

// Adds the ids that fit a pattern, in which "01-27" stands for each of these numbers and "{,a,b}" for each of these
// texts.
void AddIds(const std::string& pattern, Set<String>& ids);

// The ids of past seasons and events that version 2.4.0 has no more.
const Set<String>& WithdrawnContent();

} // namespace Kvd::GameStateConversionSystem::Conversion
