#pragma once
#include "Scene/Event.h"
#include "Ui/Button.h"
#include "Ui/RectTransform.h"

namespace Kvd::Tooltips {

// Shows and hides a bubble. A click on the button toggles it. A press elsewhere, the back key and the timeout hide it.
// While it is shown it is moved as far as it takes to lie on the screen.
class TooltipView final : public Component {
public:
    bool isVisible() const { return _isVisible; }
    void isVisible(bool value);
    void Show() { isVisible(true); }
    void Hide() { isVisible(false); }

    Handle<RectTransform> bubble;
    Handle<Button> showButton;
    float visibilityTimeout = 0; // in seconds of real time; 0 is none
    Event<> onAfterShow, onBeforeHide;

private:
    void OnEnable() override;
    void OnDisable() override;
    void Watch();
    bool IsPressedOutside() const;
    void KeepOnScreen() const;

    bool _isVisible = false;
    double _shownAt = 0;
    Vector2 _home; // the bubble's own anchored position
    Disposable _clicks, _watching;
};
DESCRIBED(TooltipView)

} // namespace Kvd::Tooltips
