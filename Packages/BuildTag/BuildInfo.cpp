#include "BuildTag/BuildInfo.h"

#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::EngineBuildSystem {

const String& BuildInfo::buildTag() {
    static const String tag = [] {
        const String path = Folders::Current().content + "/build_tag.txt";
        return Files::Exists(path) ? String(Files::Read(path)).Trim() : "NOT_TAGGED";
    }();
    return tag;
}

#ifdef ASSERTION_ENABLED
const bool BuildInfo::isDevelopment = true;
#else
const bool BuildInfo::isDevelopment = false;
#endif

const char* const BuildInfo::bundleVersion = BUNDLE_VERSION;

} // namespace Kvd::EngineBuildSystem
