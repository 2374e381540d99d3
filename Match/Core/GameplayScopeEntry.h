#pragma once
#include "DI/ScopeEntry.h"

namespace Gameplay {

// Adds services to the scope of every run. It stands in a source beside them, and systems get them with
// contexts.singleton.services().Resolve<T>():
//
//     static const GameplayScopeEntry loaderRegistration([](Jub::DI::IScopeConfiguration& scope) {
//         scope.Bind<ILoader, Loader>();
//     });
using GameplayScopeEntry = Jub::DI::ScopeEntry<struct GameplayScopeTag>;

} // namespace Gameplay
