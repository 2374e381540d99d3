#pragma once
#include "Ui/Events.h"
#include "Ui/Graphic.h"

namespace Engine {

// The tints of a control in its states.
struct ColorBlock {
    Color normalColor{1, 1, 1}, highlightedColor{0.96f, 0.96f, 0.96f}, pressedColor{0.78f, 0.78f, 0.78f};
    Color selectedColor{0.96f, 0.96f, 0.96f}, disabledColor{0.78f, 0.78f, 0.78f, 0.5f};
    float fadeDuration = 0.1f; // in seconds
};
DESCRIBED(ColorBlock)

// The base of all controls. A press selects the control, a tint shows its state, and it ignores input while it is
// not interactable.
class Selectable : public Component,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectHandler,
                   public IDeselectHandler,
                   public IHierarchyChanged {
public:
    // The control's own flag, and whether it accepts input: all canvas groups above must allow that too.
    bool interactable() const { return _isInteractable; }
    void interactable(bool value);
    bool IsInteractable() const;

    // The graphic to tint; by default the one on the control's object.
    Handle<Graphic> targetGraphic;
    ColorBlock colors;

    // Applies the tint of the current state.
    void ShowState(bool atOnce = false);

protected:
    void OnEnable() override { ShowState(true); }
    void OnDisable() override;
    void ParentChanged() override { ShowState(); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;

private:
    void Set(bool& state, bool value);

    bool _isInteractable = true, _isPressed = false, _isBelowPointer = false, _isSelected = false;
};
DESCRIBED(Selectable)

} // namespace Engine
