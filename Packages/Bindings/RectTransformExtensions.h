#pragma once
#include "Ui/RectTransform.h"

namespace Kvd::Mvvm::RectTransformExtensions {

// Moves one edge outward, or inward by a negative shift.
inline void ExpandEdge(RectTransform& rect, RectEdge edge, float shift) {
    switch (edge) {
    case RectEdge::Left: return rect.offsetMin(rect.offsetMin() - Vector2{shift, 0});
    case RectEdge::Right: return rect.offsetMax(rect.offsetMax() + Vector2{shift, 0});
    case RectEdge::Top: return rect.offsetMax(rect.offsetMax() + Vector2{0, shift});
    case RectEdge::Bottom: return rect.offsetMin(rect.offsetMin() - Vector2{0, shift});
    }
}

// Covers its parent.
inline void FitParent(RectTransform& rect) {
    rect.anchorMin({0, 0});
    rect.anchorMax({1, 1});
    rect.sizeDelta({});
    rect.anchoredPosition({});
}

} // namespace Kvd::Mvvm::RectTransformExtensions
