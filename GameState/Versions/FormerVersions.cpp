#include "Versions/FormerVersions.h"

namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

constexpr std::array Versions = {"0.7.0", "1.0.0", "1.0.1", "1.1.0", "1.2.0", "1.2.1", "2.0.0", "2.1.0", "2.2.0",
    "2.2.2", "2.3.0", "2.3.2", "2.3.3", "2.4.0"};

} // namespace

bool IsFormerVersion(const String& version) { return std::ranges::find(Versions, version) != Versions.end(); }

JSON::Node Convert(JSON::Node save) {
    const String& version = save["version"].Text();
    if (version != Versions.back()) throw NotSupportedException("Saves of version " + version + " can't be read.");
    return save;
}

} // namespace Kvd::GameStateConversionSystem::Conversion
