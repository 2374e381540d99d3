#pragma once
#include "Mvvm/BindingSource.h"

namespace Kvd::Mvvm {

// What a view's bindings can use: services by their type, and the view models of the views around it. A view inside
// another one has a context of its own; what it lacks is looked for in the outer one.
class BindingContext {
public:
    BindingContext() = default;
    // Makes the context of an inner view. It refers to both arguments, which must outlive it.
    explicit BindingContext(const BindingContext& parent, BindingSource parentViewModel = {})
        : _parent(&parent), _parentViewModel(std::move(parentViewModel)) {}

    const BindingContext* parent() const { return _parent; }
    // View model of the view around this one.
    const BindingSource& parentViewModel() const { return _parentViewModel; }

    // Found by exactly this type.
    template<class T> void Register(std::shared_ptr<T> service) { _services.Set(typeid(T).name(), std::move(service)); }
    // Made when it is asked for first.
    template<class T, std::invocable F> void Register(F make) {
        _factories.Set(typeid(T).name(),
            [make = std::move(make)]() -> std::shared_ptr<void> { return std::shared_ptr<T>(make()); });
    }

    // Finds a service by its type; nullptr when there is none.
    template<class T> std::shared_ptr<T> Get() const { return std::static_pointer_cast<T>(Find(typeid(T).name())); }
    // The nearest view model around that is one.
    template<class T> std::shared_ptr<T> GetParent() const {
        for (const BindingContext* context = this; context; context = context->_parent)
            if (std::shared_ptr<T> found = context->_parentViewModel.As<T>()) return found;
        return nullptr;
    }

private:
    std::shared_ptr<void> Find(const char* type) const;

    const BindingContext* _parent = nullptr;
    BindingSource _parentViewModel;
    mutable Map<const char*, std::shared_ptr<void>> _services;
    Map<const char*, std::function<std::shared_ptr<void>()>> _factories;
};

} // namespace Kvd::Mvvm
