#include "Types/Describe.h"
#include "Ui/Canvas.h"
#include "UiExt/CanvasScalerAdvancedPresetsProvider.h"

namespace Kvd::Packages::CanvasTools {

// Scales the root canvas of its object as the presets say. It also does so without the focus, as a window can be
// resized then.
class CanvasScalerAdvanced final : public Component, public IUpdate {
    void OnEnable() override { Update(); }
    void Update() override {
        auto* const canvas = Object().GetComponent<Canvas>();
        if (!canvas || &canvas->RootCanvas() != canvas) return;
        const auto provider = CanvasScalerAdvancedPresetsProvider::Current();
        if (!std::isfinite(provider.GetScaleFactor())) return;
        canvas->scaleFactor(provider.GetScaleFactor());
        canvas->referencePixelsPerUnit(provider.GetPixelsPerUnit());
    }
};
DESCRIBE(CanvasScalerAdvanced, BASE(Component))

} // namespace Kvd::Packages::CanvasTools
