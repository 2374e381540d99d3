#pragma once
#include "DI/ScopeRegistration.h"

namespace Gameplay {

// Adds services to the scope of every run. It stands in a source beside them, and systems get them with
// contexts.singleton.services().Resolve<T>():
//
//     static const GameplayRegistration loaderRegistration([](Jub::DI::IScopeConfiguration& scope) {
//         scope.Bind<ILoader, Loader>();
//     });
using GameplayRegistration = Jub::DI::ScopeRegistration<struct GameplayScopeTag>;

} // namespace Gameplay
