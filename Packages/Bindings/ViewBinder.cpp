#include "Bindings/ViewBinder.h"

#include "Bindings/UIBindings.h"

namespace Kvd::Mvvm {

BindingHandle BindView(const SceneObject& view, const BindingSource& viewModel, const BindingContext& context) {
    BindingHandle bound;
    for (const auto& component : view.Components()) {
        auto* bindable = component->As<IBindableBase>();
        // A view that is written in code needs a real view model.
        if (!bindable || (viewModel.standIn() && !component->As<UIBindings>())) continue;
        try {
            bound.Add(bindable->Bind(viewModel, context));
        } catch (const BindingException&) {
            throw;
        } catch (...) {
            const Component& failed = *component;
            throw BindingException("Failed to bind component " + String(ShortName(Demangle(typeid(failed).name()))) +
                                       " at " + view.Path() + ".",
                std::current_exception());
        }
    }
    return bound;
}

} // namespace Kvd::Mvvm
