#include "Bindings/ListView.h"
#include "Types/Describe.h"
#include "Ui/EventSystem.h"

namespace Kvd::Mvvm {

// The tints of a list's item: while it is pressed, while it has the focus, and so on down to the normal one. Not used
// by the game.
struct ListViewItemColorBlock {
    Color pressedColor{0.78431374f, 0.78431374f, 0.78431374f}, selectedFocusedColor{0.9607843f, 0.9607843f, 0.9607843f};
    Color selectedHighlightedColor = selectedFocusedColor, highlightedColor = selectedFocusedColor;
    Color selectedColor = selectedFocusedColor, normalColor{1, 1, 1};
    float fadeDuration = 0.1f; // in seconds
};
DESCRIBED(ListViewItemColorBlock)
DESCRIBE(ListViewItemColorBlock, FIELDS(normalColor, selectedColor, selectedFocusedColor, highlightedColor,
                                     selectedHighlightedColor, pressedColor, fadeDuration))

// On a list's item: tints a graphic by the state that the item is in. A press takes the focus, so it also selects. Not
// used by the game.
class ListViewItemColorTransition final : public Component,
                                          public IUIEventHandler<ItemSelectedEvent>,
                                          public IUIEventHandler<ItemDeselectedEvent>,
                                          public ISelectHandler,
                                          public IDeselectHandler,
                                          public IPointerDownHandler,
                                          public IPointerUpHandler,
                                          public IPointerEnterHandler,
                                          public IPointerExitHandler {
public:
    Handle<Graphic> target;
    ListViewItemColorBlock colors;

private:
    void OnEnable() override { Show(0); }
    void OnDisable() override { _isHovered = _isPressed = _isFocused = false; }
    void HandleEvent(const ItemSelectedEvent&) override { Show(colors.fadeDuration); }
    void HandleEvent(const ItemDeselectedEvent&) override { Show(colors.fadeDuration); }
    void OnSelect() override { Change(_isFocused, true); }
    void OnDeselect() override { Change(_isFocused, false); }
    void OnPointerEnter(const PointerEvent&) override { Change(_isHovered, true); }
    void OnPointerExit(const PointerEvent&) override { Change(_isHovered, false); }
    void OnPointerDown(const PointerEvent& event) override {
        if (event.button != PointerButton::Left) return;
        _isPressed = true;
        if (EventSystem* events = EventSystem::Current()) events->selected(&Object());
        Show(colors.fadeDuration);
    }
    void OnPointerUp(const PointerEvent& event) override {
        if (event.button == PointerButton::Left) Change(_isPressed, false);
    }

    void Change(bool& state, bool value) {
        state = value;
        Show(colors.fadeDuration);
    }
    const Color& StateColor() const {
        if (_isPressed) return colors.pressedColor;
        if (_isFocused) return colors.selectedFocusedColor;
        const auto* item = Object().GetComponent<ListViewItem>();
        if (item && item->isSelected()) return _isHovered ? colors.selectedHighlightedColor : colors.selectedColor;
        return _isHovered ? colors.highlightedColor : colors.normalColor;
    }
    void Show(float duration) const {
        if (target) target->CrossFadeColor(StateColor(), duration, true, true);
    }

    bool _isHovered = false, _isPressed = false, _isFocused = false;
};
DESCRIBED(ListViewItemColorTransition)
DESCRIBE(ListViewItemColorTransition, BASE(Component) FIELDS(target, colors))

} // namespace Kvd::Mvvm
