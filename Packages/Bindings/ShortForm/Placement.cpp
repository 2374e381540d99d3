#include "Bindings/RectTransformExtensions.h"
#include "Bindings/ShortForm/ViewObjectReader.h"
#include "Ui/LayoutElement.h"
#include "Ui/LayoutGroup.h"

// The members of the short form that place an object and its children.
namespace Kvd::Mvvm {

namespace {

// Distances from the lower left and from the upper right corner.
struct Sides {
    Vector2 min, max;
};

// Reads 8, [horizontal, vertical] or [left, top, right, bottom].
Sides ReadSides(TemplateReader& reader, const AuthoredValue& value) {
    if (value.items.size() != 4) return {reader.Read<Vector2>(value), reader.Read<Vector2>(value)};
    const auto all = reader.Read<Vector4>(value);
    return {{all.x, all.w}, {all.z, all.y}};
}

// Reads "width", "height", "both" or "none" as 1 or 0 for each axis.
Vector2 ReadAxes(const TemplateReader& reader, const AuthoredValue& value) {
    const bool isBoth = value.text == "both";
    const Vector2 axes{float(isBoth || value.text == "width"), float(isBoth || value.text == "height")};
    if (axes == Vector2() && value.text != "none")
        reader.File().Fail(value, "\"width\", \"height\", \"both\" or \"none\" is expected.");
    return axes;
}

void SetPreferredSize(LayoutElement& element, Vector2 size) {
    element.preferredWidth(size.x > 0 ? size.x : -1);
    element.preferredHeight(size.y > 0 ? size.y : -1);
    element.flexibleWidth(size.x > 0 ? 0 : -1);
    element.flexibleHeight(size.y > 0 ? 0 : -1);
}

// An axis with a size, given or fitted, is anchored at the pivot; any other stretches with the parent.
void Anchor(RectTransform& rect, const LayoutElement& element) {
    const auto* fitter = rect.Object().GetComponent<ContentSizeFitter>();
    Vector2 min, max, size = rect.sizeDelta(), position = rect.anchoredPosition();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        const float preferred = element.GetLayoutSize(axis).preferred;
        const bool isFitted = fitter && (axis == Axis::Horizontal ? fitter->fitsWidth : fitter->fitsHeight);
        const bool stretches = preferred < 0 && !isFitted;
        const bool stretched = Along(axis, rect.anchorMin()) != Along(axis, rect.anchorMax());
        Along(axis, min) = stretches ? 0 : Along(axis, rect.pivot());
        Along(axis, max) = stretches ? 1 : Along(axis, rect.pivot());
        if (!stretches || !stretched) Along(axis, size) = std::max(preferred, 0.0f);
        if (stretches != stretched) Along(axis, position) = 0;
    }
    rect.anchorMin(min);
    rect.anchorMax(max);
    rect.sizeDelta(size);
    rect.anchoredPosition(position);
}

// Keeps the distance to each edge of the parent that the rectangle is anchored at.
void SetMargin(RectTransform& rect, const Sides& margin) {
    Vector2 size = rect.sizeDelta(), position;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        const float before = Along(axis, margin.min), after = Along(axis, margin.max),
                    pivot = Along(axis, rect.pivot());
        if (Along(axis, rect.anchorMin()) != Along(axis, rect.anchorMax())) Along(axis, size) = -(before + after);
        Along(axis, position) = before * (1 - pivot) - after * pivot;
    }
    rect.sizeDelta(size);
    rect.anchoredPosition(position);
}

} // namespace

Vector2 ViewObjectReader::ReadPoint(const AuthoredValue& name) const {
    constexpr std::array<std::string_view, 9> names = {
        "bottomLeft", "bottom", "bottomRight", "left", "center", "right", "topLeft", "top", "topRight"};
    const auto index = std::ranges::find(names, name.text.View()) - names.begin();
    if (index == std::ssize(names)) Fail(name, "\"" + name.text + "\" is no place, such as \"center\" or \"topLeft\".");
    return {float(index % 3) / 2, float(index / 3) / 2};
}

void ViewObjectReader::ReadPlacement() {
    if (!_object.GetComponent<RectTransform>()) RectTransformExtensions::FitParent(GetOrAdd<RectTransform>());
    RectTransform& rect = GetOrAdd<RectTransform>();
    const AuthoredValue *place = Find("place"), *size = Find("size"), *fit = Find("fit"), *margin = Find("margin");
    if (place) {
        const bool fills = place->text == "fill";
        rect.pivot(fills ? Vector2{0.5f, 0.5f} : ReadPoint(*place));
        SetMargin(rect, {});
        GetOrAdd<LayoutElement>().ignoreLayout(true);
        if (fills) SetPreferredSize(GetOrAdd<LayoutElement>(), {});
    }
    if (size) SetPreferredSize(GetOrAdd<LayoutElement>(), _reader.Read<Vector2>(*size));
    if (fit) {
        const Vector2 axes = ReadAxes(_reader, *fit);
        GetOrAdd<ContentSizeFitter>().fitsWidth = axes.x > 0;
        GetOrAdd<ContentSizeFitter>().fitsHeight = axes.y > 0;
    }
    if (place || size || fit) Anchor(rect, GetOrAdd<LayoutElement>());
    if (margin) SetMargin(rect, ReadSides(_reader, *margin));
    if (const AuthoredValue* at = Find("at"))
        rect.anchoredPosition((margin ? rect.anchoredPosition() : Vector2()) + _reader.Read<Vector2>(*at));
    if (const AuthoredValue* grow = Find("grow")) {
        const Vector2 axes = ReadAxes(_reader, *grow);
        GetOrAdd<LayoutElement>().flexibleWidth(axes.x);
        GetOrAdd<LayoutElement>().flexibleHeight(axes.y);
    }
}

void ViewObjectReader::ReadGroup() {
    const AuthoredValue *row = Find("row"), *column = Find("column");
    auto* group = _object.GetComponent<LayoutGroup>();
    if (row || column) {
        if ((row && column) || (group && bool(row) != bool(group->As<HorizontalLayoutGroup>())))
            Fail(_written, "An object is either a row or a column.");
        if (!group) {
            group =
                row ? static_cast<LayoutGroup*>(&GetOrAdd<HorizontalLayoutGroup>()) : &GetOrAdd<VerticalLayoutGroup>();
            group->childAlignment(row ? Vector2{0, 0.5f} : Vector2{0.5f, 1});
            group->stretchesChildren(true);
        }
        group->spacing(_reader.Read<float>(row ? *row : *column));
    }
    if (const AuthoredValue* padding = Find("padding")) {
        if (!group) Fail(*padding, "Only a row or a column has a padding.");
        const auto [min, max] = ReadSides(_reader, *padding);
        group->padding(
            std::make_shared<RectOffset>(RectOffset{int32_t(min.x), int32_t(max.x), int32_t(max.y), int32_t(min.y)}));
    }
    if (const AuthoredValue* align = Find("align"); align && group) {
        group->childAlignment(ReadPoint(*align));
        group->stretchesChildren(false);
    }
}

} // namespace Kvd::Mvvm
