#include "Shell/Common/MetaNavigator.h"

#include "Scene/Application.h"
#include "Text/ToText.h"

namespace Kvd::Ibo::UI::Meta {

String ToText(const UIElementId& id) { return String(id.name) + "_" + Engine::ToText(id.instance); }

MetaNavigator::MetaNavigator() : _changed(_published.Select([] { return Unit(); })) {
    _frames = Application::Get().Frames(Phase::LateUpdate).Subscribe([this] { _published.value(_marks->version); });
}

Disposable MetaNavigator::Mark(UIMarker marker, const UIElementId& id) {
    const auto count = [marks = _marks, marked = Marked{marker, id}](int32_t by) {
        marks->counts.GetOrAdd(marked) += by;
        marks->version++;
    };
    count(1);
    return Disposable([count] { count(-1); });
}

bool MetaNavigator::IsAnyElementHighlighted() const {
    return std::ranges::any_of(
        _marks->counts, [](const auto& mark) { return mark.key.marker == UIMarker::Highlighted && mark.value > 0; });
}

bool MetaNavigator::IsMarked(UIMarker marker, const UIElementId& id) const {
    const int32_t* const count = _marks->counts.Find(Marked{marker, id});
    return count && *count > 0;
}

} // namespace Kvd::Ibo::UI::Meta
