#pragma once
#include "DI/Container.h"
#include "Types/Registered.h"

namespace Gameplay {

// Adds services to the scope of every run. It stands in a source beside them, and systems get them with
// contexts.singleton.services().Resolve<T>():
//
//     static const GameplayRegistration loaderRegistration([](Jub::DI::IScopeConfiguration& scope) {
//         scope.Bind<ILoader, Loader>();
//     });
class GameplayRegistration : public Registered<GameplayRegistration> {
public:
    using Register = void (*)(Jub::DI::IScopeConfiguration& scope);

    explicit GameplayRegistration(Register call, std::source_location place = std::source_location::current())
        : Registered(place), _call(call) {}

    static void RegisterAll(Jub::DI::IScopeConfiguration& scope) {
        for (const GameplayRegistration* entry : All()) entry->_call(scope);
    }

private:
    Register _call;
};

} // namespace Gameplay
