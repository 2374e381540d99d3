#pragma once
#include "Types/Exception.h"

namespace Kvd::Meta::Protocol {

// The backend has newer content than this game.
struct BKSContentUpdateRequiredException : Exception {
    BKSContentUpdateRequiredException() : Exception("The game's content must be updated.") {}
};

} // namespace Kvd::Meta::Protocol
