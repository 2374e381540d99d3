#pragma once
#include "DI/ScopeEntry.h"

namespace Roomfall {

// Adds services to the root scope, which lives as long as the program. The scopes of the login and of the meta game see
// all of them. It stands in a source of the feature:
//
//     static const RootScopeEntry soundRegistration([](Jub::DI::IScopeConfiguration& scope) {
//         scope.Bind<ISoundManager, SoundManagerImplementation>();
//     });
using RootScopeEntry = Jub::DI::ScopeEntry<struct RootScopeTag>;

} // namespace Roomfall

using Roomfall::RootScopeEntry;
