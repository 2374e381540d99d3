#include "Ui/Canvas.h"

namespace Engine {

Canvas* CanvasElement::GetCanvas() const {
    // A canvas itself belongs to the next canvas above it.
    const SceneObject* start = As<Canvas>() ? Object().Parent() : &Object();
    return start ? start->GetComponentInParents<Canvas>() : nullptr;
}

void CanvasElement::OnEnable() {
    if (Canvas* canvas = GetCanvas()) canvas->MarkTree();
}

void CanvasElement::OnDisable() {
    if (Canvas* canvas = _shownBy.Get()) canvas->MarkTree();
}

void CanvasElement::ParentChanged() {
    OnDisable();
    OnEnable();
}

void CanvasElement::MarkCanvas() const {
    if (Canvas* canvas = _shownBy.Get()) canvas->MarkDrawing();
}

} // namespace Engine
