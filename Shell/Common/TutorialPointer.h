#pragma once
#include "Ui/RectTransform.h"

namespace Kvd::Ibo::UI::Meta {

// Fills a control that the tutorial points at. It scrolls the control into view, and shows its hand while nothing
// covers the control.
class TutorialPointer final : public Component, public ILateUpdate {
public:
    Handle<RectTransform> hand; // it points upwards, from below the control

    // Returns the middle of the control, in pixels of the screen.
    Vector2 Center() const;
    bool IsPointing() const { return IsActive() && hand->Object().activeSelf(); }

private:
    void OnEnable() override;
    void LateUpdate() override;
    bool IsUncovered() const;
    void ScrollIntoView() const;

    int32_t _frames = 0; // since it was enabled
};
DESCRIBED(TutorialPointer)

} // namespace Kvd::Ibo::UI::Meta
