#include "Bindings/BindingElement.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm::Bindings {

// Shows one of several objects. The same seed always chooses the same one. Not used by the game.
struct RandomVariantActiveBind final : ControlBinding<SceneObject, int32_t> {
    List<Handle<SceneObject>> variants;

    void Set(const int32_t& seed) override {
        if (variants.IsEmpty()) return;
        const int64_t chosen = Features::Arithmetics::Rules::RandomHelper::Range(0, variants.Count(), seed);
        for (int32_t i = 0; i < variants.Count(); i++) variants[i]->activeSelf(i == chosen);
    }
};
DESCRIBE(RandomVariantActiveBind, BASE(BindingElement) FIELDS(target, variants))

} // namespace Kvd::Mvvm::Bindings
