#pragma once
#include "DI/Container.h"
#include "Types/Registered.h"

namespace Roomfall {

// Adds services to the root scope, which lives as long as the program. The scopes of the login and of the meta game see
// all of them. It stands in a source of the feature:
//
//     static const RootRegistration soundRegistration([](Jub::DI::IScopeConfiguration& scope) {
//         scope.Bind<ISoundManager, SoundManagerImplementation>();
//     });
class RootRegistration : public Registered<RootRegistration> {
public:
    using Register = void (*)(Jub::DI::IScopeConfiguration& scope);

    explicit RootRegistration(Register call, std::source_location place = std::source_location::current())
        : Registered(place), _call(call) {}

    static void RegisterAll(Jub::DI::IScopeConfiguration& scope) {
        for (const RootRegistration* entry : All()) entry->_call(scope);
    }

private:
    Register _call;
};

} // namespace Roomfall

using Roomfall::RootRegistration;
