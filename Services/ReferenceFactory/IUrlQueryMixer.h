#pragma once
#include "Types/String.h"

namespace Kvd::Meta::Fabrication {

// Adds to an address what keeps caches on the way from answering with an old file.
class IUrlQueryMixer {
public:
    virtual ~IUrlQueryMixer() = default;
    virtual String Mix(const String& url) const = 0;
};

} // namespace Kvd::Meta::Fabrication
