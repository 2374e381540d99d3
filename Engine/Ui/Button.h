#pragma once
#include "Scene/Event.h"
#include "Ui/Selectable.h"

namespace Engine {

class Button final : public Selectable, public IPointerClickHandler, public ISubmitHandler {
public:
    // Pressed and released on it with the main button, or chosen by a key, while it can be used.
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
    // Whoever changed it.
    Event<bool> valueChanged;

    // Seen only while it is on.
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
