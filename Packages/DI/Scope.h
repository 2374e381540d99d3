#pragma once
#include "Types/DescribeValues.h"
#include "Types/Disposable.h"
#include "Types/Literal.h"

namespace Jub::DI {

// What a service is registered and asked for as: one object a type, known by its address.
struct ServiceType {
    std::string_view name;
};
template<class T> constexpr ServiceType ServiceTypeOf{FullName<T>()};

// Makes services, each with all that it needs, and holds those that are shared. An error names the services on the way
// to its cause. Closing the scope disposes all that it made, in order of registration. For the main thread only.
class IScope : public IDisposable, public std::enable_shared_from_this<IScope> {
public:
    // The service of this type and key; most have the empty key. It may be registered as none.
    template<class T> std::shared_ptr<T> Resolve(std::string_view key = {}) {
        return std::static_pointer_cast<T>(ResolveDynamic(ServiceTypeOf<T>, key));
    }
    // Like Resolve, but returns nullptr when nothing is registered.
    template<class T> std::shared_ptr<T> TryResolve() {
        std::shared_ptr<void> resolution;
        TryResolveDynamic(ServiceTypeOf<T>, {}, resolution);
        return std::static_pointer_cast<T>(std::move(resolution));
    }

    virtual std::shared_ptr<void> ResolveDynamic(const ServiceType& type, std::string_view key) = 0;
    // Resolves a service; returns false when nothing is registered.
    virtual bool TryResolveDynamic(
        const ServiceType& type, std::string_view key, std::shared_ptr<void>& resolution) = 0;
};

// Returns the scope, and throws when it is gone. For objects that outlive the call in which they were given it.
std::shared_ptr<IScope> Lock(const std::weak_ptr<IScope>& scope);

// A service that is resolved at each call and not before: provider()->Work(). It does not keep its scope alive.
template<class T> class Provider {
public:
    explicit Provider(IScope& scope) : _scope(scope.weak_from_this()) {}

    std::shared_ptr<T> operator()() const { return Lock(_scope)->template Resolve<T>(); }

private:
    std::weak_ptr<IScope> _scope;
};

// A constructor's parameter that names its key: Keyed<int32_t, "DialogCloseTimeout"> timeout.
template<class P, Literal Key> struct Keyed {
    P value;

    operator const P&() const { return value; }
};

} // namespace Jub::DI
