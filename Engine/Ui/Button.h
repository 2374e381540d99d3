#pragma once
#include "Scene/Event.h"
#include "Ui/Selectable.h"

namespace Engine {

class Button final : public Selectable, public IPointerClickHandler, public ISubmitHandler {
public:
    // Emits when it is clicked with the main button or submitted by a key, while it is interactable.
    Event<> clicked;

private:
    void OnPointerClick(const PointerEvent& event) override;
    void OnSubmit() override;
};
DESCRIBED(Button)

class Toggle final : public Selectable, public IPointerClickHandler, public ISubmitHandler {
public:
    bool isOn() const { return _isOn; }
    void isOn(bool value);
    // Emits each change, by the player or by code.
    Event<bool> valueChanged;

    // Visible only while the toggle is on.
    Handle<Graphic> graphic;

private:
    void OnEnable() override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnSubmit() override;

    void ShowMark(float duration);

    bool _isOn = false;
};
DESCRIBED(Toggle)

} // namespace Engine
