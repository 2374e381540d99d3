#include "Shell/Common/HintView.h"

#include "Scene/Application.h"
#include "Streams/Interval.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(HintView, BASE(Component) FIELDS(seconds))

Mvvm::BindingHandle HintView::Bind(std::shared_ptr<Root::IHintViewModel> hint, const Mvvm::BindingContext&) {
    if (!hint) return {};
    return {[] {}, Interval(Application::Get().UnscaledFrames(), seconds).Take(1).Subscribe([hint] { hint->Hide(); })};
}

} // namespace Kvd::Ibo::UI::Meta
