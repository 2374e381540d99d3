#pragma once
#include "Shell/Tooltips/TooltipView.h"
#include "Ui/Button.h"

namespace Kvd::Tooltips {

// The base of components that show or hide the TooltipView of their object.
class TooltipBehaviour : public Component {
protected:
    // Throws when the object has no TooltipView.
    TooltipView& tooltipView() const;
};
DESCRIBED(TooltipBehaviour)

class TooltipShowOnButtonClickView final : public TooltipBehaviour {
public:
    Handle<Button> showButton; // without one, the nearest button on this object or above it

private:
    void OnEnable() override;
    void OnDisable() override { _clicks.Dispose(); }

    Disposable _clicks;
};
DESCRIBED(TooltipShowOnButtonClickView)

// Shows the tooltip when the mouse rests on the button, and hides it again when the mouse leaves. A finger has to
// press.
class TooltipShowOnHoverView final : public TooltipBehaviour, public IUpdate {
public:
    float restTime = 0.4f; // in seconds

    // Did the mouse open the tooltip without a press? No key is needed to close it, then.
    bool isShownByMouse() const { return _isShown; }

private:
    void Update() override;
    void OnDisable() override;
    bool IsBelowMouse() const;

    std::optional<Vector2> _mousePosition; // in the last frame in which this was active
    std::optional<double> _restsSince;     // none until the mouse has moved on the button
    bool _isShown = false;
};
DESCRIBED(TooltipShowOnHoverView)

// Not used by the game.
class TooltipHideOnButtonClickView final : public TooltipBehaviour {
public:
    Handle<Button> hideButton;

private:
    void OnEnable() override;
    void OnDisable() override { _clicks.Dispose(); }

    Disposable _clicks;
};
DESCRIBED(TooltipHideOnButtonClickView)

class TooltipHideOnHardwareBackButtonPressedView final : public TooltipBehaviour, public ILateUpdate {
public:
    // Is a tooltip open that the back key closes? The key then does nothing else.
    static bool TakesBackKey();

private:
    void LateUpdate() override;
};
DESCRIBED(TooltipHideOnHardwareBackButtonPressedView)

// Hides the tooltip when a press starts outside all of these rectangles. Without any, no press hides it.
class TooltipHideOnOutsidePressView final : public TooltipBehaviour, public ILateUpdate {
public:
    List<Handle<RectTransform>> insideRects;

private:
    void LateUpdate() override;
    bool IsOutside(Vector2 point) const;
};
DESCRIBED(TooltipHideOnOutsidePressView)

class TooltipHideOnTimeoutView final : public TooltipBehaviour, public IUpdate {
public:
    float visibilityTimeout = 3; // in seconds of game time

private:
    void OnEnable() override;
    void OnDisable() override { _shown.Dispose(); }
    void Update() override;

    double _shownAt = 0;
    Disposable _shown;
};
DESCRIBED(TooltipHideOnTimeoutView)

} // namespace Kvd::Tooltips
