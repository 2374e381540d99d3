#include "Shell/Common/HintView.h"

#include "Scene/Application.h"
#include "Streams/Interval.h"
#include "Types/Describe.h"
#include "UiExt/ReadingTime.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(HintView, BASE(Component) FIELDS(seconds))

Mvvm::BindingHandle HintView::Bind(std::shared_ptr<TextHintViewModel> hint, const Mvvm::BindingContext&) {
    if (!hint) return {};
    const float shown = std::max(seconds, UiExt::ReadingTime(hint->text));
    return {[] {}, Interval(Application::Get().UnscaledFrames(), shown).Take(1).Subscribe([hint] { hint->Hide(); })};
}

} // namespace Kvd::Ibo::UI::Meta
