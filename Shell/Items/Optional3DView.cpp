#include "Shell/Items/Optional3DView.h"

#include "Mvvm/BindingPath.h"
#include "Mvvm/Conversion.h"
#include "Settings/FeatureToggles.h"
#include "Types/Describe.h"

namespace Kvd::Inventory::Presentation {

DESCRIBE(Optional3DView, BASE(Component) FIELDS(_selectorPath, _view3D, _view2D))

Mvvm::BindingHandle Optional3DView::Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext& context) {
    Any selector;
    if (viewModel) Mvvm::BindingPath::Find(viewModel.type(), _selectorPath).Read(viewModel, selector);
    const auto toggles = context.Get<FeatureToggles>();
    const bool is3D = toggles && toggles->use3DBackground() && !Mvvm::Convert<String>(selector).IsNullOrEmpty();
    _view3D->activeSelf(is3D);
    _view2D->activeSelf(!is3D);
    return Mvvm::BindView(is3D ? *_view3D : *_view2D, viewModel, context);
}

} // namespace Kvd::Inventory::Presentation
