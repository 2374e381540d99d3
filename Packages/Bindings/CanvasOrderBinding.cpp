#include "Bindings/BindingElement.h"
#include "Bindings/CanvasOrder.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm::Bindings {

// Draws its object above others, at this sorting order, while the value is true. Not used by the game.
class CanvasOrderBinding final : public ControlBinding<SceneObject, bool> {
public:
    int32_t _order = 0;

private:
    void OnBind() override {
        _canvasOverrides = target->GetComponent<CanvasOverrides>();
        if (!_canvasOverrides) _canvasOverrides = &target->AddComponent<CanvasOverrides>();
        _canvasOverrides->order(_order);
    }
    void Set(const bool& value) override { _canvasOverrides->isOn(value); }
    Any GetValue() const override { return _canvasOverrides->isOn(); }
    bool CanRead() const override { return true; }

    Handle<CanvasOverrides> _canvasOverrides;
};
DESCRIBE(CanvasOrderBinding, BASE(BindingElement) FIELDS(target, _order))

} // namespace Kvd::Mvvm::Bindings
