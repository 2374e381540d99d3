#include "Bindings/TemplateSelectors.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Player.h"
#include "Records/RandomDrops.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Inventory::Presentation {

// Shows each kind of item by a template of its own. A kind without one gets the default. Not used by the game.
class InventoryItemTemplateSelector final : public Mvvm::IViewTemplateSelector {
public:
    Handle<SceneObject> currencyPrefab, heroPrefab, playerExpPrefab, heroSkinPrefab, heroPartPrefab, weaponPrefab,
        rareWeaponPrefab, equipmentPrefab, randomDropPrefab, regionPackPrefab, defaultPrefab;

    Handle<SceneObject> SelectTemplate(
        const Mvvm::BindingSource& value, int32_t, int32_t, const Mvvm::BindingContext&) const override {
        const auto viewModel = value.As<IInventoryItemViewModel>();
        if (!viewModel) throw ArgumentException("Given value is not IInventoryItemViewModel", "value");
        const Handle<SceneObject> own = TemplateOf(viewModel->inventoryRef());
        return own ? own : defaultPrefab;
    }

private:
    Handle<SceneObject> TemplateOf(Ref<InventoryRef> item) const {
        if (item.As<CurrencyRef>()) return currencyPrefab;
        if (item.As<HeroRef>()) return heroPrefab;
        if (item.As<PlayerExpRef>()) return playerExpPrefab;
        if (item.As<HeroSkinRef>()) return heroSkinPrefab;
        if (item.As<HeroPartRef>()) return heroPartPrefab;
        if (item.As<WeaponSkinRef>()) return weaponPrefab;
        if (item.As<RareWeaponRewardRef>()) return rareWeaponPrefab;
        if (item.As<EquipmentItemRef>() || item.As<EquipmentInventoryRef>()) return equipmentPrefab;
        if (item.As<RandomDropCollectionRef>() || item.As<RandomDropQueueRef>()) return randomDropPrefab;
        if (item.As<RegionPackRef>()) return regionPackPrefab;
        return {};
    }
};
DESCRIBE(InventoryItemTemplateSelector,
    BASE(Mvvm::IViewTemplateSelector)
        FIELDS(currencyPrefab, heroPrefab, playerExpPrefab, heroSkinPrefab, heroPartPrefab, weaponPrefab,
            rareWeaponPrefab, equipmentPrefab, randomDropPrefab, regionPackPrefab, defaultPrefab))

} // namespace Kvd::Inventory::Presentation
