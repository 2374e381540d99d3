#include "Bindings/BindingElement.h"
#include "Models/Figure.h"
#include "Records/Weapons.h"
#include "Types/Describe.h"

namespace Kvd::Features::Armory::Presentation {

// Shows the weapons below an object in the look of a rarity.
struct WeaponLookBinding final : Mvvm::ControlBinding<SceneObject, Ref<WeaponRarityRef>> {
    void Set(const Ref<WeaponRarityRef>& rarity) override {
        if (!rarity) return;
        for (Figure* figure : target->GetComponentsInChildren<Figure>()) figure->Wear(rarity->id.id);
    }
};
DESCRIBE(WeaponLookBinding, BASE(Mvvm::BindingElement) FIELDS(target))

} // namespace Kvd::Features::Armory::Presentation
