#pragma once
#include "Text/Format.h"

#include <vector>

namespace Kvd::Mvvm {

// A format with named placeholders, such as "{name} is on level {level:N0}", turned into one with numbered ones.
struct NamedFormat {
    // Throws a FormatException if a placeholder begins inside another one or does not end.
    static NamedFormat Parse(const String& format);

    String pattern;
    std::vector<String> names; // one for each placeholder, in order
};

} // namespace Kvd::Mvvm
