#pragma once
#include "Types/String.h"

namespace Kvd::Meta {

struct PortableHash {
    // Hashes a text to the same number on every machine. It is never negative, but for the least int64_t.
    static int64_t CalculateHash(const String& text);
};

} // namespace Kvd::Meta

using Kvd::Meta::PortableHash;
