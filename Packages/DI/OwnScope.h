#pragma once
#include "DI/Service.h"

namespace Jub::DI {

// A constructor's parameter that stands for the scope that makes the object. For objects that can't name their services
// beforehand, can do without some of them, or need many, each at its time. It does not keep the scope alive; using it
// afterwards throws.
class OwnScope {
public:
    explicit OwnScope(IScope& scope) : _scope(scope.weak_from_this()) {}

    std::shared_ptr<IScope> operator->() const { return Lock(_scope); }
    IScope& operator*() const { return *Lock(_scope); }

private:
    std::weak_ptr<IScope> _scope;
};

template<> struct Parameter<OwnScope> {
    static OwnScope Resolve(IScope& scope, std::string_view) { return OwnScope(scope); }
};

} // namespace Jub::DI

using Jub::DI::OwnScope;
