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

// A component that is notified, while active, when the size or pivot of its object's rectangle changes.
struct IRectChanged {
    virtual void RectChanged() = 0;

protected:
    ~IRectChanged() = default;
};

// A UI rectangle. Its corners are tied to two anchors in the parent's rectangle; where the anchors differ, it
// stretches with the parent. Y grows upward, and the pivot is the origin of its local space.
class RectTransform final : public Component, public IPlacement, public IHierarchyChanged {
public:
    // The anchors of the lower left and upper right corners, as fractions of the parent's size.
    Vector2 anchorMin() const { return _place.anchorMin; }
    void anchorMin(Vector2 value) { Change(&Place::anchorMin, value); }
    Vector2 anchorMax() const { return _place.anchorMax; }
    void anchorMax(Vector2 value) { Change(&Place::anchorMax, value); }
    // The origin for position, rotation and scale, as a fraction of the rectangle's size.
    Vector2 pivot() const { return _place.pivot; }
    void pivot(Vector2 value) { Change(&Place::pivot, value); }
    // The offset of the pivot from its reference point between the anchors.
    Vector2 anchoredPosition() const { return _place.anchoredPosition; }
    void anchoredPosition(Vector2 value) { Change(&Place::anchoredPosition, value); }
    // The size minus the distance between the anchors.
    Vector2 sizeDelta() const { return _place.sizeDelta; }
    void sizeDelta(Vector2 value) { Change(&Place::sizeDelta, value); }
    // The local Z coordinate.
    float depth() const { return _place.depth; }
    void depth(float value) { Change(&Place::depth, value); }

    // The offsets of the corners from their anchors. Setting one moves only that corner.
    Vector2 offsetMin() const { return anchoredPosition() - sizeDelta() * pivot(); }
    void offsetMin(Vector2 value);
    Vector2 offsetMax() const { return anchoredPosition() + sizeDelta() * (Vector2{1, 1} - pivot()); }
    void offsetMax(Vector2 value);

    Vector2 Size() const;
    // Returns the rectangle in local space.
    Rect rect() const;
    // Returns the corners clockwise from the lower left.
    std::array<Vector3, 4> LocalCorners() const;
    std::array<Vector3, 4> WorldCorners() const;
    // Returns the bounding rectangle in the local space of another transform.
    Rect RectIn(const RectTransform& space) const;

    // Anchors the rectangle to one edge of the parent, with this inset and this size along that axis.
    void SetInsetAndSizeFromParentEdge(RectEdge edge, float inset, float size);
    // Sets the size without changing the anchors.
    void SetSizeWithCurrentAnchors(Axis axis, float size);

    // Returns whether the rectangle contains a point in world space, or on the screen.
    bool Contains(Vector2 worldPoint) const;

    // Returns nullptr when the parent has no rectangle; its size then counts as zero.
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
    // Ignores values that are not finite.
    void SetPlace(const Place& place);
    void TellRectChanged() const;
    // Returns the position of the pivot for an anchored position of zero.
    Vector2 AnchorPoint() const;

    void OnEnable() override;
    void OnDisable() override;
    void Moved() override;
    void ParentChanged() override;
    void ChildrenChanged() override;

    Place _place;
    Graphic* _graphic = nullptr; // the graphic on this object
    bool _awaitsLayout = false;
};
DESCRIBED(RectTransform)

} // namespace Engine
