#include "Shell/Widgets/ScreenLockerDeactivateOnUnbindView.h"

#include "Types/Describe.h"

namespace Kvd::Features::Common::Presentation {

DESCRIBE(IScreenLockerViewModel,
    PROPERTIES(isScreenLocked) ACTIONS(ActivateScreenLocker, DeactivateScreenLocker) VOLATILE(isScreenLocked))
DESCRIBE(ScreenLockerDeactivateOnUnbindView, BASE(Component))

Mvvm::BindingHandle ScreenLockerDeactivateOnUnbindView::Bind(
    std::shared_ptr<IScreenLockerViewModel> viewModel, const Mvvm::BindingContext&) {
    if (!viewModel) return {};
    return {[] {}, Disposable([viewModel] { viewModel->DeactivateScreenLocker(); })};
}

} // namespace Kvd::Features::Common::Presentation
