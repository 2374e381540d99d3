#pragma once
#include "Ui/RectTransform.h"

namespace Kvd::Ibo::UI::Meta {

// Fills a control that the tutorial points at. It scrolls the control into view, and shows its hand while nothing
// covers the control: below it or above, or small and in its corner where another button would be covered.
class TutorialPointer final : public Component, public ILateUpdate {
public:
    Handle<RectTransform> hand; // it points upwards

    // Returns the middle of the control, in pixels of the screen.
    Vector2 Center() const;
    bool IsPointing() const { return IsActive() && hand->Object().activeSelf(); }
    // Is the tutorial pointing at any control?
    static bool IsAnyPointing() { return _pointingCount > 0; }

private:
    void OnEnable() override;
    void OnDisable() override { Point(false); }
    void LateUpdate() override;
    void Point(bool isPointing);
    bool IsUncovered() const;
    void PlaceHand() const;
    bool HasRoom(bool isAbove) const;
    bool IsNeighbour(const SceneObject& object) const;
    void ScrollIntoView() const;

    static inline int32_t _pointingCount = 0;
    bool _isCounted = false;
    int32_t _frames = 0; // since it was enabled
};
DESCRIBED(TutorialPointer)

} // namespace Kvd::Ibo::UI::Meta
