#pragma once
#include "Bindings/ViewBinder.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

// On the template of a hint: hides it after so many seconds.
class HintView final : public Component, public Mvvm::IBindable<Root::IHintViewModel> {
public:
    float seconds = 2;

    Mvvm::BindingHandle Bind(std::shared_ptr<Root::IHintViewModel> hint, const Mvvm::BindingContext& context) override;
};
DESCRIBED(HintView)

} // namespace Kvd::Ibo::UI::Meta
