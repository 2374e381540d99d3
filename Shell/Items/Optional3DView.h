#pragma once
#include "Bindings/ViewBinder.h"

namespace Kvd::Inventory::Presentation {

// Binds one of two views: the 3D one if the device allows 3D backgrounds and the view model names a model, else the 2D
// one.
class Optional3DView final : public Component, public Mvvm::IBindableBase {
public:
    String _selectorPath; // to a text of the view model, such as the path of a template
    Handle<SceneObject> _view3D, _view2D;

    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext& context) override;
};
DESCRIBED(Optional3DView)

} // namespace Kvd::Inventory::Presentation
