#pragma once
#include "Mvvm/BindingSource.h"

namespace Kvd::Mvvm {

// What bindings find around them: services by their type, and the view models of the views that they stand in. A view
// inside another one has a context of its own; what is not found there is looked for further out.
class BindingContext {
public:
    BindingContext() = default;
    // Both contexts stand as long as the inner view.
    explicit BindingContext(const BindingContext& parent, BindingSource parentViewModel = {})
        : _parent(&parent), _parentViewModel(std::move(parentViewModel)) {}

    const BindingContext* parent() const { return _parent; }
    // Of the view around this one.
    const BindingSource& parentViewModel() const { return _parentViewModel; }

    // Found by exactly this type.
    template<class T> void Register(std::shared_ptr<T> service) { _services.Set(typeid(T).name(), std::move(service)); }
    // Made when it is asked for first.
    template<class T, std::invocable F> void Register(F make) {
        _factories.Set(typeid(T).name(),
            [make = std::move(make)]() -> std::shared_ptr<void> { return std::shared_ptr<T>(make()); });
    }

    // nullptr when there is none.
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
