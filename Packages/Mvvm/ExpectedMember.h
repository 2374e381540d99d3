#pragma once
#include "Types/String.h"

namespace Kvd::Mvvm {

// A member that views bind to.
struct ExpectedMember {
    String type; // its full name: Kvd.Heroes.IHeroViewModel
    String path;
    bool isAction = false, isImmutable = false, isVolatile = false, canWrite = false;
};

// Returns a line for each expected member that its class lacks or has in another form, with what is wrong.
std::vector<String> FindMissing(std::span<const ExpectedMember> expected);

} // namespace Kvd::Mvvm
