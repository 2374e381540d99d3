#include "Bindings/CanvasOrder.h"

#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(CanvasSortingOrderService::OrderMode, VALUES(Abs, Delta))
DESCRIBE(CanvasSortingOrderService, BASE(Component) FIELDS(canvasOrderingMode, orderInLayer, increaseOrderInLayerBy))
DESCRIBE(CanvasOrderServiceOnBinding::OrderMode, VALUES(Disabled, Delta, Abs))
DESCRIBE(CanvasOrderServiceOnBinding,
    BASE(Component) FIELDS(canvasOrderingMode, orderInLayer, increaseOrderInLayerBy, transforms))
DESCRIBE(CanvasOverrides, BASE(Component) PROPERTIES(order, isOn))

// Of the next canvas above that sorts for itself; 0 when there is none.
static int32_t OrderAround(const SceneObject& object) {
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        if (const auto* canvas = above->GetComponent<Canvas>(); canvas && canvas->overridesSorting())
            return canvas->sortingOrder;
    return 0;
}

void CanvasSortingOrderService::OnEnable() {
    if (!_canvas) _canvas = Object().GetComponent<Canvas>();
    if (!_canvas) _canvas = &Object().AddComponent<Canvas>();
    _canvas->overridesSorting(true);
    Update();
}
void CanvasSortingOrderService::OnDisable() {
    if (_canvas) _canvas->overridesSorting(false);
}
void CanvasSortingOrderService::Update() {
    if (!_canvas) return;
    _canvas->sortingOrder =
        canvasOrderingMode == OrderMode::Abs ? orderInLayer : OrderAround(Object()) + increaseOrderInLayerBy;
}

BindingHandle CanvasOrderServiceOnBinding::Bind(const BindingSource&, const BindingContext&) {
    _isBound = true;
    Apply();
    const Handle<CanvasOrderServiceOnBinding> self = this;
    return {[] {}, Disposable([self] {
        if (!self) return;
        self->_isBound = false;
        self->Apply();
    })};
}

void CanvasOrderServiceOnBinding::Apply() {
    if (canvasOrderingMode == OrderMode::Disabled || !enabled()) return;
    for (const Handle<RectTransform>& rect : transforms) {
        if (!rect) continue;
        auto* canvas = rect->Object().GetComponent<Canvas>();
        if (!canvas && _isBound && increaseOrderInLayerBy >= 1) canvas = &rect->Object().AddComponent<Canvas>();
        if (!canvas) continue;
        canvas->overridesSorting(_isBound);
        canvas->sortingOrder =
            canvasOrderingMode == OrderMode::Abs ? orderInLayer : OrderAround(Object()) + increaseOrderInLayerBy;
    }
}

void CanvasOverrides::order(int32_t value) {
    if (std::exchange(_order, value) != value && _canvas) _canvas->sortingOrder = value;
}

void CanvasOverrides::LateUpdate() {
    if (std::exchange(_isApplied, _isOn) == _isOn) return;
    if (_isOn) {
        _canvas = Object().GetComponent<Canvas>();
        _isOwn = !_canvas;
        if (_isOwn) {
            _canvas = &Object().AddComponent<Canvas>();
            _canvas->overridesSorting(true);
            _canvas->sortingOrder = _order;
        }
        _formerOrder = _canvas->sortingOrder;
        _formerOverrides = _canvas->overridesSorting();
    } else if (const Handle<Canvas> canvas = std::exchange(_canvas, {})) {
        if (_isOwn) return canvas->Destroy();
        canvas->sortingOrder = _formerOrder;
        canvas->overridesSorting(_formerOverrides);
    }
}

} // namespace Kvd::Mvvm
