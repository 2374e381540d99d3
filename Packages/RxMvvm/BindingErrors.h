#pragma once
#include "Scene/SceneObject.h"
#include "Streams/Subject.h"

namespace Jub::RxMvvm {

// A binding needs a service that its context lacks.
struct TypedBinderConfigurationException : Exception {
    using Exception::Exception;
};

// Decides what happens to an error inside a binding. Copies are the same.
class BindingErrors {
public:
    // Errors of bindings. While this has a subscriber, the binding goes on after an error; otherwise the error is
    // thrown.
    Observable<std::exception_ptr> suppressedErrors() const;
    bool TrySuppress(const std::exception_ptr& error) const;

    template<class F> void Run(F&& step) const {
        try {
            step();
        } catch (const std::exception&) {
            if (!TrySuppress(std::current_exception())) throw;
        }
    }

    // Calls `apply(control, value)` with each value for as long as the control exists.
    template<class T, class C, class F>
    void Follow(const Observable<T>& values, const Handle<C>& control, CompositeDisposable& container, F apply) const {
        if (!control) throw ArgumentNullException("control");
        if (values == nullptr)
            throw ArgumentNullException("observable must not be null when binding " + PathOf(*control), "observable");
        container.Add(values.Subscribe([errors = *this, control, apply](const T& value) mutable {
            if (control) errors.Run([&] { apply(*control, value); });
        }));
    }

private:
    static String PathOf(const SceneObject& control) { return control.Path(); }
    static String PathOf(const Component& control) { return control.Object().Path(); }

    struct Shared {
        Subject<std::exception_ptr> errors;
        int32_t subscribers = 0;
    };
    std::shared_ptr<Shared> _shared = std::make_shared<Shared>();
};

} // namespace Jub::RxMvvm
