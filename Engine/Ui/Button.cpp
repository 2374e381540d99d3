#include "Ui/Button.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Button, BASE(Selectable) FIELDS(clicked))
DESCRIBE(Toggle, BASE(Selectable) PROPERTIES(isOn) FIELDS(valueChanged, graphic))

void Button::OnPointerClick(const PointerEvent& event) {
    if (event.button == PointerButton::Left) OnSubmit();
}

void Button::OnSubmit() {
    if (IsInteractable()) clicked.OnNext();
}

void Toggle::isOn(bool value) {
    if (_isOn == value) return;
    _isOn = value;
    ShowMark(IsActive() ? colors.fadeDuration : 0);
    valueChanged.OnNext(value);
}

void Toggle::ShowMark(float duration) {
    if (graphic) graphic->CrossFadeAlpha(_isOn ? 1 : 0, duration, true);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    ShowMark(0);
}

void Toggle::OnPointerClick(const PointerEvent& event) {
    if (event.button == PointerButton::Left) OnSubmit();
}

void Toggle::OnSubmit() {
    if (IsInteractable()) isOn(!_isOn);
}

} // namespace Engine
