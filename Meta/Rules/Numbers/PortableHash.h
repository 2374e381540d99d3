#pragma once
#include "Types/String.h"

namespace Kvd::Meta {

struct PortableHash {
    // The same number for a text on every machine, never below 0 but for the least there is.
    static int64_t CalculateHash(const String& text);
};

} // namespace Kvd::Meta

using Kvd::Meta::PortableHash;
