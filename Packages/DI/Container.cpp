#include "DI/Container.h"

#include "DI/Exceptions.h"

namespace Jub::DI {

namespace {

// Entries by type and then by key, both in order of first entry.
template<class Entry> struct Registry {
    Map<const ServiceType*, Map<String, std::unique_ptr<Entry>>> types;

    Entry* Find(const ServiceType& type, std::string_view key) const {
        const auto* keys = types.Find(&type);
        const auto* entry = keys ? keys->Find(key) : nullptr;
        return entry ? entry->get() : nullptr;
    }
    Entry& Set(const ServiceType& type, std::string_view key, Entry entry) {
        if (Entry* old = Find(type, key)) return *old = std::move(entry);
        return *types.GetOrAdd(&type).Add(key, std::make_unique<Entry>(std::move(entry)));
    }
};

void ThrowIfInUse(bool isInUse) {
    if (isInUse) throw RegistrationAfterResolutionException();
}

enum class Reuse : uint8_t { None, Scope, Hierarchy };

struct Registration final : IRegistrationFluid {
    explicit Registration(ServiceFactory factory) : factory(std::move(factory)) {}

    IRegistrationFluid& ReuseNone() override { return SetReuse(Reuse::None); }
    IRegistrationFluid& ReuseScope() override { return SetReuse(Reuse::Scope); }
    IRegistrationFluid& ReuseHierarchy() override { return SetReuse(Reuse::Hierarchy); }

    ServiceFactory factory;
    Reuse reuse = Reuse::None;
    bool isResolved = false;

private:
    IRegistrationFluid& SetReuse(Reuse value) {
        ThrowIfInUse(isResolved);
        reuse = value;
        return *this;
    }
};

struct ContextValue final : IContextFluid {
    explicit ContextValue(Service service) : service(std::move(service)) {}

    IContextFluid& ExternallyOwned() override {
        ThrowIfInUse(isResolved);
        isOwnedExternally = true;
        return *this;
    }

    Service service;
    bool isOwnedExternally = false, isResolved = false;
};

// The services that a registration has made in one scope, as far as the scope holds them: the shared one, or all that
// have to be disposed.
struct Made {
    std::vector<Service> services;
    bool isInProgress = false;
};

struct InternalCircularDependancyException : Exception {
    InternalCircularDependancyException() : Exception("Circular dependancy encountered during resolution") {}
};

// "Kvd.Heroes.IHeroesRules from scope root", with the key after the type if there is one.
String TraceLine(const ServiceType& type, std::string_view key, const String& scope) {
    const String name = String(type.name).Replace("::", ".");
    return (key.empty() ? name : name + "(\"" + key + "\")") + " from scope " + scope + "\n";
}

// Rethrows the current exception, with a line about the request in which it was caught.
[[noreturn]] void ThrowTraced(const String& line) {
    const std::exception_ptr inner = std::current_exception();
    try {
        throw;
    } catch (const CircularDependancyException& error) {
        throw CircularDependancyException(error.cause, error.scopeTrace + line, error.Inner());
    } catch (const ResolutionException& error) {
        throw ResolutionException(error.cause, error.scopeTrace + line, error.Inner());
    } catch (const InternalCircularDependancyException& error) {
        throw CircularDependancyException(error.Message(), line, inner);
    } catch (const std::exception& error) {
        throw ResolutionException(error.what(), line, inner);
    } catch (...) {
        throw ResolutionException(ErrorText(inner), line, inner);
    }
}

void DisposeOne(IDisposable& disposable) {
    const String type = Demangle(typeid(disposable).name()).Replace("::", ".");
    try {
        disposable.Dispose();
    } catch (...) {
        throw ObjectDisposeException(type, std::current_exception());
    }
}

} // namespace

class Container::Template final : public IScopeConfiguration {
public:
    IRegistrationFluid& RegisterDynamic(
        const ServiceType& type, std::string_view key, ServiceFactory factory) override {
        ThrowIfInUse(isClosed);
        return registry.Set(type, key, Registration(std::move(factory)));
    }

    Registry<Registration> registry;
    bool isClosed = false;
};

class Container::OpenedScope final : public IConfigurableScope {
public:
    OpenedScope(String name, std::shared_ptr<const Template> scopeTemplate, std::shared_ptr<OpenedScope> parent,
        Inherit inherit)
        : _name(std::move(name)), _template(std::move(scopeTemplate)), _parent(std::move(parent)), _inherit(inherit) {}
    ~OpenedScope() override {
        _made.Clear();
        DestroyMade();
    }

    IContextFluid& SetContextDynamic(const ServiceType& type, std::string_view key, Service context) override {
        ThrowIfInUse(_isResolved);
        return _context.Set(type, key, ContextValue(std::move(context)));
    }

    std::shared_ptr<void> ResolveDynamic(const ServiceType& type, std::string_view key) override {
        std::shared_ptr<void> resolution;
        if (TryResolveDynamic(type, key, resolution)) return resolution;
        const char* const cause = "Registration not found";
        throw ResolutionException(
            cause, TraceLine(type, key, _name), std::make_exception_ptr(KeyNotFoundException(cause)));
    }

    bool TryResolveDynamic(const ServiceType& type, std::string_view key, std::shared_ptr<void>& resolution) override {
        _isResolved = true;
        if (ContextValue* value = _context.Find(type, key)) {
            value->isResolved = true;
            resolution = value->service.object;
            return true;
        }
        for (OpenedScope* scope = this; scope; scope = scope->_parent.get()) {
            if (scope != this && _inherit == Inherit::Everything)
                return scope->TryResolveDynamic(type, key, resolution);
            scope->_isResolved = true;
            Registration* registration = scope->_template->registry.Find(type, key);
            if (!registration || (scope != this && registration->reuse != Reuse::Hierarchy)) continue;
            resolution = scope->Provide(*registration, type, key);
            return true;
        }
        return false;
    }

    void Dispose() override {
        for (auto& [type, keys] : _context.types)
            for (auto& [key, value] : keys)
                if (value->service.disposable && !value->isOwnedExternally) {
                    const Service gone = std::exchange(value->service, {});
                    DisposeOne(*gone.disposable);
                }
        for (auto& [type, keys] : _template->registry.types)
            for (auto& [key, registration] : keys)
                if (const auto* made = _made.Find(registration.get())) DisposeMade(**made);
        DestroyMade();
    }

private:
    std::shared_ptr<void> Provide(Registration& registration, const ServiceType& type, std::string_view key) {
        try {
            return GetOrMake(registration);
        } catch (...) {
            ThrowTraced(TraceLine(type, key, _name));
        }
    }
    std::shared_ptr<void> GetOrMake(Registration& registration) {
        registration.isResolved = true;
        auto& entry = _made.GetOrAdd(&registration);
        if (!entry) entry = std::make_unique<Made>();
        Made& made = *entry;
        if (made.isInProgress) throw InternalCircularDependancyException();
        const bool isShared = registration.reuse != Reuse::None;
        if (isShared && !made.services.empty()) return made.services[0].object;

        struct Progress {
            explicit Progress(Made& made) : made(made) { made.isInProgress = true; }
            ~Progress() { made.isInProgress = false; }

            Made& made;
        } const progress(made);
        Service service = registration.factory(*this);
        // Some factories hand out the same object again and again.
        const bool isKnown = !made.services.empty() && made.services.back().object == service.object;
        if (isShared || (service.disposable && !isKnown)) {
            made.services.push_back(service);
            _inOrder.push_back(service.object);
        }
        return service.object;
    }

    static void DisposeMade(Made& made) {
        for (size_t i = 0; i < made.services.size(); i++) // a service may ask for others as it goes
            if (IDisposable* const disposable = made.services[i].disposable) DisposeOne(*disposable);
        made.services.clear();
    }

    // Those that came last go first: what an object was made with outlives it.
    void DestroyMade() {
        auto gone = std::exchange(_inOrder, {});
        while (!gone.empty()) gone.pop_back();
    }

    String _name;
    std::shared_ptr<const Template> _template;
    std::shared_ptr<OpenedScope> _parent;
    Inherit _inherit;
    Registry<ContextValue> _context;
    Map<const Registration*, std::unique_ptr<Made>> _made;
    std::vector<std::shared_ptr<void>> _inOrder; // of creation
    bool _isResolved = false;
};

IRegistrationFluid& IScopeConfiguration::BindDynamic(
    const ServiceType& type, std::string_view key, Service (*make)(IScope&)) {
    return RegisterDynamic(type, key, make).ReuseScope();
}

std::shared_ptr<IScope> Lock(const std::weak_ptr<IScope>& scope) {
    if (auto open = scope.lock()) return open;
    throw ObjectDisposedException("The scope is gone that services were to come from.");
}

Service Own(void* object, void (*destroy)(void*), void* service, IDisposable* disposable) {
    return {std::shared_ptr<void>(std::shared_ptr<void>(object, destroy), service), disposable};
}

Container::Container() = default;
Container::~Container() = default;

IScopeConfiguration& Container::Scope(std::string_view key) {
    ThrowIfInUse(_registrationsForbidden);
    auto& found = _templates.GetOrAdd(key);
    if (!found) found = std::make_shared<Template>();
    return *found;
}

std::shared_ptr<IConfigurableScope> Container::OpenScope(
    std::string_view key, const std::shared_ptr<IConfigurableScope>& parent, Inherit inherit) {
    _registrationsForbidden = true;
    for (auto& [name, scopeTemplate] : _templates) scopeTemplate->isClosed = true;
    auto& found = _templates.GetOrAdd(key);
    if (!found) found = std::make_shared<Template>();
    // Only a container opens scopes.
    return std::make_shared<OpenedScope>(
        parent ? String(key) : "root", found, std::static_pointer_cast<OpenedScope>(parent), inherit);
}

} // namespace Jub::DI
