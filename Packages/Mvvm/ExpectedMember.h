#pragma once
#include "Types/String.h"

namespace Kvd::Mvvm {

// A member that views bind to.
struct ExpectedMember {
    String type; // its full name: Kvd.Heroes.IHeroViewModel
    String path;
    bool isAction = false, isImmutable = false, isVolatile = false, canWrite = false;
};

// Those that the classes do not have, or have otherwise: a line for each, with what is wrong.
std::vector<String> FindMissing(std::span<const ExpectedMember> expected);

} // namespace Kvd::Mvvm
