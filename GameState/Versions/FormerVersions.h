#pragma once
#include "Json/Node.h"

// Saves that older games have written.
namespace Kvd::GameStateConversionSystem::Conversion {

// Whether a save of this version has to be converted.
bool IsFormerVersion(const String& version);

// Brings such a save, as it was read, to the last former version, whose members are named as today's. Enumerations are
// their names there, and ids their numbers. What today's state has no member for may be left, and so may links to
// records that are gone.
JSON::Node Convert(JSON::Node save);

} // namespace Kvd::GameStateConversionSystem::Conversion
