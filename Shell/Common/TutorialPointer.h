#pragma once
#include "Ui/RectTransform.h"

namespace Kvd::Ibo::UI::Meta {

// Fills a control that the tutorial points at. It scrolls the control into view, and shows its hand while nothing
// covers the control: on the first side where the hand covers no other button and no text, or else small and in the
// control's corner.
class TutorialPointer final : public Component, public ILateUpdate {
public:
    Handle<RectTransform> hand; // it points upwards

    // Returns the middle of the control, in pixels of the screen.
    Vector2 Center() const;
    bool IsPointing() const { return IsActive() && hand->Object().activeSelf(); }
    // Does the tutorial point at any control? Its hand may be hidden, as while the window of the control opens.
    static bool IsAnyPointing() { return _pointingCount > 0; }

private:
    // Where the fingertip is, as a fraction of the control's size.
    struct Place {
        Vector2 anchor;
        float degrees, scale;
    };

    void OnEnable() override;
    void OnDisable() override { _pointingCount--; }
    void LateUpdate() override;
    bool IsUncovered() const;
    void PlaceHand() const;
    // Returns how many pixels a unit of the control has.
    float GetUnit() const;
    // Returns points all over the hand, in pixels of the screen.
    std::array<Vector2, 9> FindCovered(const Place& place) const;
    bool IsOnScreen(const std::array<Vector2, 9>& points) const;
    bool HasRoom(const Place& place) const;
    bool IsNeighbour(const SceneObject& object) const;
    void ScrollIntoView() const;

    static inline int32_t _pointingCount = 0;
    int32_t _frames = 0; // since it was enabled
};
DESCRIBED(TutorialPointer)

} // namespace Kvd::Ibo::UI::Meta
