#pragma once
#include "Bindings/ViewBinder.h"
#include "Ui/Canvas.h"

namespace Kvd::Mvvm {

// Draws its object above its surroundings while it is active, by a canvas that sorts for itself.
class CanvasSortingOrderService final : public Component, public IUpdate {
public:
    enum class OrderMode : int32_t { Abs, Delta };

    OrderMode canvasOrderingMode = OrderMode::Abs;
    int32_t orderInLayer = 0;           // Abs: among all canvases
    int32_t increaseOrderInLayerBy = 1; // Delta: above the next canvas around it that sorts for itself

private:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

    Handle<Canvas> _canvas;
};
DESCRIBED(CanvasSortingOrderService::OrderMode)
DESCRIBED(CanvasSortingOrderService)

// Gives several rectangles of a view their sorting order while the view is bound. Not used by the game.
class CanvasOrderServiceOnBinding final : public Component, public IBindableBase, public IHierarchyChanged {
public:
    enum class OrderMode : int32_t { Disabled, Delta, Abs };

    OrderMode canvasOrderingMode = OrderMode::Disabled;
    int32_t orderInLayer = 0;
    int32_t increaseOrderInLayerBy = 1; // below 1, no rectangle gets a canvas that has none
    List<Handle<RectTransform>> transforms;

    BindingHandle Bind(const BindingSource& viewModel, const BindingContext& context) override;

private:
    void OnEnable() override { Apply(); }
    void ParentChanged() override { Apply(); }
    void Apply();

    bool _isBound = false;
};
DESCRIBED(CanvasOrderServiceOnBinding::OrderMode)
DESCRIBED(CanvasOrderServiceOnBinding)

// Draws its object above others while it is on. Afterwards the object's canvas has its former order again, or is
// removed if it was added for this. Not used by the game.
class CanvasOverrides final : public Component, public ILateUpdate {
public:
    int32_t order() const { return _order; }
    void order(int32_t value);
    // Takes effect at the end of the frame's updates.
    bool isOn() const { return _isOn; }
    void isOn(bool value) { _isOn = value; }

private:
    void LateUpdate() override;

    int32_t _order = 0, _formerOrder = 0;
    bool _isOn = false, _isApplied = false, _isOwn = false, _formerOverrides = false;
    Handle<Canvas> _canvas;
};
DESCRIBED(CanvasOverrides)

} // namespace Kvd::Mvvm
