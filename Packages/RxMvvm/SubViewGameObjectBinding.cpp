#include "Bindings/BindingElement.h"
#include "RxMvvm/TypedBinder.h"

namespace Kvd::Mvvm {

// Shows a view model by an object that is there already, apart from the view around it: with the services of the
// context's TypedBinder, and seen or not as it is. Not used by the game.
class SubViewGameObjectBinding final : public ControlBinding<SceneObject, BindingSource> {
    void Set(const BindingSource& value) override {
        _shown.Dispose();
        if (!value) return;
        const auto binder = bindingContext().Get<Jub::RxMvvm::TypedBinder>();
        if (!binder) throw InvalidOperationException("There is no binder around the view.");
        _shown = binder->Bind(value, *target);
    }
    void OnUnbind() override { _shown.Dispose(); }

    Disposable _shown;
};
DESCRIBE(SubViewGameObjectBinding, BASE(BindingElement) FIELDS(target))

} // namespace Kvd::Mvvm
