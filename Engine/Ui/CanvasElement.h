#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

class Canvas;

// A component that a canvas looks for in the objects below it.
class CanvasElement : public Component, public IHierarchyChanged {
public:
    // Returns the nearest canvas above it, or nullptr.
    Canvas* GetCanvas() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void ParentChanged() override;

    // Marks its canvas for redrawing.
    void MarkCanvas() const;

private:
    friend class Canvas;

    Handle<Canvas> _shownBy; // that has found it
};

} // namespace Engine
