#pragma once
#include "DI/Scope.h"
#include "Types/Describe.h"

// How services are made: the types of a constructor's parameters say what is resolved for them. This is compiled anew
// for each class that is registered, so most of the work is done elsewhere.
namespace Jub::DI {

// An object as the container holds it.
struct Service {
    std::shared_ptr<void> object;      // points at the type that it is registered as
    IDisposable* disposable = nullptr; // the same object, when it is one
};

using ServiceFactory = std::function<Service(IScope&)>;

template<class T> IDisposable* AsDisposable(T* object) {
    if constexpr (std::derived_from<T, IDisposable>)
        return object;
    else if constexpr (std::is_polymorphic_v<T>)
        return dynamic_cast<IDisposable*>(object);
    else
        return nullptr;
}

// Holds an object of any class; a std::shared_ptr of its own for each would take longer to compile.
Service Own(void* object, void (*destroy)(void*), void* service, IDisposable* disposable);

template<class T, class C> ENGINE_PLAIN Service ToService(C* made) {
    T* const service = made;
    if constexpr (requires { made->weak_from_this(); })
        return {std::shared_ptr<void>(std::shared_ptr<C>(made), service), AsDisposable(made)};
    else
        return Own(
            made, [](void* object) ENGINE_PLAIN { delete static_cast<C*>(object); }, service, AsDisposable(made));
}

// Makes a service from a pointer to it, or from a value.
template<class T, class V> Service AsService(V value) {
    if constexpr (std::convertible_to<V, std::shared_ptr<T>>) {
        std::shared_ptr<T> service = std::move(value);
        IDisposable* const disposable = AsDisposable(service.get());
        return {std::move(service), disposable};
    } else {
        return ToService<T>(new T(std::move(value)));
    }
}

// What a constructor's parameter asks for: a service, a provider of one, either of these with its key, or a value.
template<class P> struct Parameter {
    static P Resolve(IScope& scope, std::string_view key) {
        if (const std::shared_ptr<P> value = scope.Resolve<P>(key)) return *value;
        ThrowNullReference();
    }
};
template<class T> struct Parameter<std::shared_ptr<T>> {
    static std::shared_ptr<T> Resolve(IScope& scope, std::string_view key) { return scope.Resolve<T>(key); }
};
template<class T> struct Parameter<Provider<T>> {
    static Provider<T> Resolve(IScope& scope, std::string_view) { return Provider<T>(scope); }
};
template<class P, Literal Key> struct Parameter<Keyed<P, Key>> {
    static Keyed<P, Key> Resolve(IScope& scope, std::string_view) { return {Parameter<P>::Resolve(scope, Key.text)}; }
};

// Becomes whatever a parameter asks for.
struct Argument {
    IScope& scope;

    template<class P> operator P() { return Parameter<P>::Resolve(scope, {}); }
};
// The only argument of a constructor must not be taken for an object to copy.
template<class C> struct OnlyArgument {
    IScope& scope;

    template<class P> requires(!std::same_as<P, C>)
    operator P() {
        return Parameter<P>::Resolve(scope, {});
    }
};

// Makes an object from the given arguments and from what else its constructor asks for.
template<class C, class... A, class... G> ENGINE_PLAIN C* Construct(IScope& scope, G&&... given) {
    static_assert(!std::is_abstract_v<C>, "The class leaves a function of its interface open.");
    static_assert(sizeof...(A) < 80, "The class has no public constructor whose parameters can be resolved.");
    if constexpr (std::is_constructible_v<C, G..., A...>)
        return new C{std::forward<G>(given)..., A{scope}...};
    else if constexpr (sizeof...(G) + sizeof...(A) == 0)
        return Construct<C, OnlyArgument<C>>(scope);
    else if constexpr (sizeof...(G) == 0 && sizeof...(A) == 1)
        return Construct<C, Argument, Argument>(scope);
    else
        return Construct<C, A..., Argument>(scope, std::forward<G>(given)...);
}

template<class T, class C> Service MakeService(IScope& scope) { return ToService<T>(Construct<C>(scope)); }

// A function that makes such an object at each call, with the arguments of the call first.
template<class C, class R, class... A> auto MakeFactory(IScope& scope, const std::function<R(A...)>*) {
    return [scope = scope.weak_from_this()](
               A... arguments) { return R(Construct<C>(*Lock(scope), std::forward<A>(arguments)...)); };
}

} // namespace Jub::DI
