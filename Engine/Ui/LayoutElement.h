#pragma once
#include "Ui/Layout.h"

namespace Engine {

// Sets the layout sizes of its object. A negative value is unset.
class LayoutElement final : public Component, public ILayoutElement, public ILayoutIgnorer {
public:
    float minWidth() const { return _width.min; }
    void minWidth(float value) { Set(_width.min, value); }
    float minHeight() const { return _height.min; }
    void minHeight(float value) { Set(_height.min, value); }
    float preferredWidth() const { return _width.preferred; }
    void preferredWidth(float value) { Set(_width.preferred, value); }
    float preferredHeight() const { return _height.preferred; }
    void preferredHeight(float value) { Set(_height.preferred, value); }
    float flexibleWidth() const { return _width.flexible; }
    void flexibleWidth(float value) { Set(_width.flexible, value); }
    float flexibleHeight() const { return _height.flexible; }
    void flexibleHeight(float value) { Set(_height.flexible, value); }
    int32_t layoutPriority() const override { return _priority; }
    void layoutPriority(int32_t value) { Set(_priority, value); }
    // Layout groups skip the object when this is set.
    bool ignoreLayout() const override { return _ignoresLayout; }
    void ignoreLayout(bool value) { Set(_ignoresLayout, value); }

    LayoutSize GetLayoutSize(Axis axis) const override { return axis == Axis::Horizontal ? _width : _height; }

private:
    template<class T> void Set(T& member, T value) {
        if (std::exchange(member, value) != value) Layout::MarkForRebuild(*this);
    }
    void OnEnable() override { Layout::MarkForRebuild(*this); }
    void OnDisable() override { Layout::MarkForRebuild(*this); }

    LayoutSize _width, _height;
    int32_t _priority = 1;
    bool _ignoresLayout = false;
};
DESCRIBED(LayoutElement)

// Resizes its object to the size that the object requests.
class ContentSizeFitter final : public Component, public ILayoutSelfController, public IRectChanged {
public:
    bool fitsWidth = false, fitsHeight = true;

private:
    void SetLayout(Axis axis) override;
    void OnEnable() override { Layout::MarkForRebuild(*this); }
    void RectChanged() override { Layout::MarkForRebuild(*this); }
};
DESCRIBED(ContentSizeFitter)

} // namespace Engine
