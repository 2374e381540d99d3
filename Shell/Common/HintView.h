#pragma once
#include "Bindings/ViewBinder.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

// Hides a hint after so many seconds. Stands on the hint's template.
class HintView final : public Component, public Mvvm::IBindable<Root::IHintViewModel> {
public:
    float seconds = 2;

    Mvvm::BindingHandle Bind(std::shared_ptr<Root::IHintViewModel> hint, const Mvvm::BindingContext& context) override;
};
DESCRIBED(HintView)

} // namespace Kvd::Ibo::UI::Meta
