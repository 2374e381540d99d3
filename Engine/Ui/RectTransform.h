#pragma once
#include "Scene/SceneObject.h"
#include "Types/Rect.h"

namespace Engine {

class Graphic;

enum class Axis : uint8_t { Horizontal, Vertical };
enum class RectEdge : int32_t { Left, Right, Top, Bottom };
DESCRIBED(RectEdge)

inline float& Along(Axis axis, Vector2& vector) { return axis == Axis::Horizontal ? vector.x : vector.y; }
inline float Along(Axis axis, const Vector2& vector) { return axis == Axis::Horizontal ? vector.x : vector.y; }

// Told, while it is active, that the rectangle of its object has another size or pivot.
struct IRectChanged {
    virtual void RectChanged() = 0;

protected:
    ~IRectChanged() = default;
};

// A rectangle on the screen. Its sides are tied to places in the parent's rectangle, the anchors: where they differ, it
// stretches with the parent. Y grows upward; in its own space it lies around its pivot.
class RectTransform final : public Component, public IPlacement, public IHierarchyChanged {
public:
    // Fractions of the parent's size: where the lower left and the upper right corner are tied to.
    Vector2 anchorMin() const { return _place.anchorMin; }
    void anchorMin(Vector2 value) { Change(&Place::anchorMin, value); }
    Vector2 anchorMax() const { return _place.anchorMax; }
    void anchorMax(Vector2 value) { Change(&Place::anchorMax, value); }
    // A fraction of its own size: the point that it is placed, turned and scaled by.
    Vector2 pivot() const { return _place.pivot; }
    void pivot(Vector2 value) { Change(&Place::pivot, value); }
    // From the pivot's place between the anchors to the pivot.
    Vector2 anchoredPosition() const { return _place.anchoredPosition; }
    void anchoredPosition(Vector2 value) { Change(&Place::anchoredPosition, value); }
    // How much larger it is than the space between the anchors.
    Vector2 sizeDelta() const { return _place.sizeDelta; }
    void sizeDelta(Vector2 value) { Change(&Place::sizeDelta, value); }
    // In front of the parent or behind it.
    float depth() const { return _place.depth; }
    void depth(float value) { Change(&Place::depth, value); }

    // From the anchors to the corners. Writing one moves only that corner.
    Vector2 offsetMin() const { return anchoredPosition() - sizeDelta() * pivot(); }
    void offsetMin(Vector2 value);
    Vector2 offsetMax() const { return anchoredPosition() + sizeDelta() * (Vector2{1, 1} - pivot()); }
    void offsetMax(Vector2 value);

    Vector2 Size() const;
    // In its own space.
    Rect rect() const;
    // From the lower left one clockwise.
    std::array<Vector3, 4> LocalCorners() const;
    std::array<Vector3, 4> WorldCorners() const;
    // The rectangle around it in the space of another one.
    Rect RectIn(const RectTransform& space) const;

    // Ties it to one edge of the parent, at this distance from there and with this size along the way.
    void SetInsetAndSizeFromParentEdge(RectEdge edge, float inset, float size);
    // Gives it this size whatever the anchors are.
    void SetSizeWithCurrentAnchors(Axis axis, float size);

    // Is this point of the world, or of the screen, on it?
    bool Contains(Vector2 worldPoint) const;

    // nullptr when the parent is no rectangle; it then has no extent.
    RectTransform* Parent() const;

    Vector3 localPosition() const override;
    void localPosition(Vector3 value) override;

private:
    friend class Graphic;
    friend class LayoutQueue;

    struct Place {
        Vector2 anchorMin = {0.5f, 0.5f}, anchorMax = {0.5f, 0.5f}, pivot = {0.5f, 0.5f};
        Vector2 anchoredPosition, sizeDelta = {100, 100};
        float depth = 0;

        bool IsFinite() const;
        friend bool operator==(const Place&, const Place&) = default;
    };

    template<class T> void Change(T Place::* member, T value) {
        Place place = _place;
        place.*member = value;
        SetPlace(place);
    }
    // What is no place leaves it where it is.
    void SetPlace(const Place& place);
    void TellRectChanged() const;
    // Where the pivot would be with an anchored position of zero.
    Vector2 AnchorPoint() const;

    void OnEnable() override;
    void OnDisable() override;
    void Moved() override;
    void ParentChanged() override;
    void ChildrenChanged() override;

    Place _place;
    Graphic* _graphic = nullptr; // that is shown here
    bool _awaitsLayout = false;
};
DESCRIBED(RectTransform)

} // namespace Engine
