#pragma once
#include "DI/Container.h"
#include "DI/OwnScope.h"

namespace Jub::DI {

// Binds a delegate to a function that takes the scope and then the delegate's arguments:
//
//     static Async<> ShowRules(OwnScope scope, CancellationToken token);
//     BindFunction<ShowRulesWindow>(scope, ShowRules);
template<class D, class Function> void BindFunction(IScopeConfiguration& scope, Function function) {
    scope.Share<D>([function](IScope& services) { return D(std::bind_front(function, OwnScope(services))); });
}

// Binds a delegate to a member function of a service, which is resolved at each call and not before:
//
//     BindMethod<ShowQuestsWindow>(scope, &QuestsWindowProvider::ShowQuestsWindow);
template<class D, class Service, class Method> void BindMethod(IScopeConfiguration& scope, Method Service::* method) {
    BindFunction<D>(scope, [method](const OwnScope& services, auto&&... arguments) {
        return std::invoke(method, services->Resolve<Service>(), std::forward<decltype(arguments)>(arguments)...);
    });
}

} // namespace Jub::DI

using Jub::DI::BindFunction;
using Jub::DI::BindMethod;
