#include "Bindings/BindingElement.h"
#include "Records/GameConfig.h"
#include "Shell/Common/LinearGradientExtensions.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm::Bindings {

// Gives a gradient of two keys the colours of a record. Not used by the game.
struct LinearGradientColorsBinding final : ControlBinding<UiExt::LinearGradient, Ref<GradientRef>> {
    void Set(const Ref<GradientRef>& value) override {
        if (value) SetGradientByRef(*target, *value);
    }
};
DESCRIBE(LinearGradientColorsBinding, BASE(BindingElement) FIELDS(target))

} // namespace Kvd::Mvvm::Bindings
