#pragma once
#include "DI/Service.h"

namespace Jub::DI {

class IRegistrationFluid {
public:
    // A new object for each request.
    virtual IRegistrationFluid& ReuseNone() = 0;
    // One object for all requests in a scope.
    virtual IRegistrationFluid& ReuseScope() = 0;
    // One object for all requests in a scope and in the scopes below it.
    virtual IRegistrationFluid& ReuseHierarchy() = 0;

protected:
    ~IRegistrationFluid() = default;
};

class IContextFluid {
public:
    // The scope does not dispose it.
    virtual IContextFluid& ExternallyOwned() = 0;

protected:
    ~IContextFluid() = default;
};

// What the scopes of one name can make. A later registration of the same type and key takes the place of the earlier.
class IScopeConfiguration {
public:
    // The class that serves as T: one object a scope, made by its public constructor, whose parameters are resolved.
    template<class T, class C = T> IRegistrationFluid& Bind(std::string_view key = {}) {
        return BindDynamic(ServiceTypeOf<T>, key, &MakeService<T, C>);
    }

    // A delegate that makes an object of the class at each call, from the arguments of the call and then from what is
    // resolved: struct CardFactory : std::function<std::shared_ptr<ICard>(int32_t)> { using function::function; };
    template<class D, class C> IRegistrationFluid& BindFactory(std::string_view key = {}) {
        return Share<D>(key, [](IScope& scope) { return MakeFactory<C>(scope, static_cast<D*>(nullptr)); });
    }

    // The factory gets the scope and returns a pointer to the service, or a value. It is called for each request.
    template<class T, class F> IRegistrationFluid& Register(F factory) { return Register<T>({}, std::move(factory)); }
    template<class T, class F> IRegistrationFluid& Register(std::string_view key, F factory) {
        return RegisterDynamic(ServiceTypeOf<T>, key,
            [factory = std::move(factory)](IScope& scope) { return AsService<T>(factory(scope)); });
    }

    // The same, but called once a scope: all its requests share the object.
    template<class T, class... A> IRegistrationFluid& Share(A... keyAndFactory) {
        return Register<T>(std::move(keyAndFactory)...).ReuseScope();
    }

    virtual IRegistrationFluid& RegisterDynamic(
        const ServiceType& type, std::string_view key, ServiceFactory factory) = 0;

protected:
    ~IScopeConfiguration() = default;

private:
    IRegistrationFluid& BindDynamic(const ServiceType& type, std::string_view key, Service (*make)(IScope&));
};

// An open scope, which takes objects from outside until its first request. They come before what is registered.
class IConfigurableScope : public IScope {
public:
    template<class T, class V> IContextFluid& SetContext(V context) { return SetContext<T>({}, std::move(context)); }
    template<class T, class V> IContextFluid& SetContext(std::string_view key, V context) {
        return SetContextDynamic(ServiceTypeOf<T>, key, AsService<T>(std::move(context)));
    }

    virtual IContextFluid& SetContextDynamic(const ServiceType& type, std::string_view key, Service context) = 0;
};

// What a scope takes from the scopes above it when it has not registered a service itself.
enum class Inherit : uint8_t {
    Hierarchy,  // the registrations with ReuseHierarchy()
    Everything, // whatever its parent can resolve; the parent keeps owning it
};

// How the application is put together:
//
//     Container container;
//     container.Scope("metaScope").Bind<IHeroesRules, HeroesRules>();
//     const auto scope = container.OpenScope("metaScope");
//     scope->SetContext<IReference>(reference).ExternallyOwned();
//     scope->Resolve<IHeroesRules>()->LevelUp(hero);
//     scope->Dispose();
//
// Nothing can be registered once a scope is open.
class Container {
public:
    Container();
    ~Container();

    IScopeConfiguration& Scope(std::string_view key);
    std::shared_ptr<IConfigurableScope> OpenScope(std::string_view key,
        const std::shared_ptr<IConfigurableScope>& parent = nullptr, Inherit inherit = Inherit::Hierarchy);

private:
    class Template;
    class OpenedScope;

    Map<String, std::shared_ptr<Template>> _templates;
    bool _registrationsForbidden = false;
};

} // namespace Jub::DI
