#include "Ui/Selectable.h"

#include "Types/Describe.h"
#include "Ui/CanvasGroup.h"
#include "Ui/EventSystem.h"

namespace Engine {

DESCRIBE(ColorBlock, FIELDS(normalColor, highlightedColor, pressedColor, selectedColor, disabledColor, fadeDuration))
DESCRIBE(Selectable, BASE(Component) PROPERTIES(interactable) FIELDS(targetGraphic, colors))

void Selectable::interactable(bool value) { Set(_isInteractable, value); }

bool Selectable::IsInteractable() const {
    if (!_isInteractable || !IsActive()) return false;
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        const auto* group = object->GetComponent<CanvasGroup>();
        if (group && group->IsActive() && !group->interactable()) return false;
    }
    return true;
}

void Selectable::ShowState(bool atOnce) {
    Graphic* target = targetGraphic ? targetGraphic.Get() : Object().GetComponent<Graphic>();
    if (!target || !IsActive()) return;
    const Color& tint = !IsInteractable() ? colors.disabledColor
                        : _isPressed      ? colors.pressedColor
                        : _isBelowPointer ? colors.highlightedColor
                        : _isSelected     ? colors.selectedColor
                                          : colors.normalColor;
    target->CrossFadeColor(tint, atOnce ? 0 : colors.fadeDuration, true, true);
}

void Selectable::Set(bool& state, bool value) {
    if (std::exchange(state, value) != value) ShowState();
}

void Selectable::OnDisable() {
    _isPressed = _isBelowPointer = _isSelected = false;
    EventSystem* events = EventSystem::Current();
    if (events && events->selected() == &Object()) events->selected(nullptr);
}

void Selectable::OnPointerDown(const PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    Set(_isPressed, true);
    if (IsInteractable()) EventSystem::Current()->selected(&Object());
}

void Selectable::OnPointerUp(const PointerEvent& event) {
    if (event.button == PointerButton::Left) Set(_isPressed, false);
}

void Selectable::OnPointerEnter(const PointerEvent&) { Set(_isBelowPointer, true); }
void Selectable::OnPointerExit(const PointerEvent&) { Set(_isBelowPointer, false); }
void Selectable::OnSelect() { Set(_isSelected, true); }
void Selectable::OnDeselect() { Set(_isSelected, false); }

} // namespace Engine
