#include "UiExt/SpokenText.h"

#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Ui/Label.h"

namespace Kvd::UiExt {

DESCRIBE(SpokenText, BASE(Component) FIELDS(charactersPerSecond, wentOn) ACTIONS(GoOn))

void SpokenText::GoOn() {
    auto& typed = Object().RequireComponent<TypeTextAnimation>();
    if (typed.progress() >= 1) return wentOn.OnNext();
    typed.progress(1);
}

// The bindings have set the text by now, and nothing is drawn yet.
void SpokenText::LateUpdate() {
    auto& label = Object().RequireComponent<Label>();
    auto& typed = Object().RequireComponent<TypeTextAnimation>();
    if (_shown != label.text()) {
        _shown = label.text();
        typed.progress(0);
    } else if (typed.progress() < 1) {
        const float step = Application::Get().GetTime().unscaledDelta * charactersPerSecond;
        typed.progress(std::min(1.f, typed.progress() + step / float(std::max(1, _shown.Length()))));
    }
}

} // namespace Kvd::UiExt
