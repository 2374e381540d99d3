#pragma once
#include "Bindings/BindingHandle.h"
#include "Mvvm/BindingContext.h"
#include "Scene/SceneObject.h"

namespace Kvd::Mvvm {

// A component that shows a view model. Both the context and the component must stay until its handle goes.
struct IBindableBase {
    virtual BindingHandle Bind(const BindingSource& viewModel, const BindingContext& context) = 0;

protected:
    ~IBindableBase() = default;
};

// One that shows view models of this class or interface.
template<class T> struct IBindable : IBindableBase {
    virtual BindingHandle Bind(std::shared_ptr<T> viewModel, const BindingContext& context) = 0;

private:
    BindingHandle Bind(const BindingSource& viewModel, const BindingContext& context) final {
        std::shared_ptr<T> wanted = viewModel.As<T>();
        if (viewModel && !wanted)
            throw InvalidCastException(viewModel.type().fullName + " is no " + TypeOf<T>().fullName + ".");
        return Bind(std::move(wanted), context);
    }
};

// Binds all components of an object that can be bound, not those below it. After an error none is bound.
BindingHandle BindView(const SceneObject& view, const BindingSource& viewModel, const BindingContext& context);

template<class E> struct IUIEventHandler {
    virtual void HandleEvent(const E& raisedEvent) = 0;

protected:
    ~IUIEventHandler() = default;
};

// Calls all active handlers on the object and below it.
template<class E> void RaiseEventOnChildren(const SceneObject& object, const E& raisedEvent) {
    for (IUIEventHandler<E>* handler : object.GetComponentsInChildren<IUIEventHandler<E>>())
        handler->HandleEvent(raisedEvent);
}

} // namespace Kvd::Mvvm
