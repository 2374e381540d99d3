#pragma once
#include "Json/Node.h"

// Saves that older games have written.
namespace Kvd::GameStateConversionSystem::Conversion {

// The versions whose saves have to be converted, oldest first.
const List<String>& FormerVersions();

// Converts the save of a former version, as it was read, to today's version. In the result enumerations are their
// names, and ids their numbers. It may have links to records that are gone.
JSON::Node Convert(JSON::Node save);

} // namespace Kvd::GameStateConversionSystem::Conversion
