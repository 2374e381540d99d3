#pragma once
#include "Bindings/ViewBinder.h"
#include "Shell/Common/Hints.h"

namespace Kvd::Ibo::UI::Meta {

// Hides a hint once there was time to read it, and not before so many seconds. Stands on the hint's template.
class HintView final : public Component, public Mvvm::IBindable<TextHintViewModel> {
public:
    float seconds = 2;

    Mvvm::BindingHandle Bind(std::shared_ptr<TextHintViewModel> hint, const Mvvm::BindingContext& context) override;
};
DESCRIBED(HintView)

} // namespace Kvd::Ibo::UI::Meta
