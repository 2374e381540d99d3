#pragma once
#include "Types/String.h"

namespace Kvd::EngineBuildSystem {

struct BuildInfo {
    // Names the build that the program came from: what stands in "build_tag.txt" of the content, or "NOT_TAGGED".
    static const String& buildTag();
    // The version of the program, as players know it: "1.0".
    static const char* const bundleVersion;
    // Is this a build with assertions, as developers use?
    static const bool isDevelopment;
};

} // namespace Kvd::EngineBuildSystem
