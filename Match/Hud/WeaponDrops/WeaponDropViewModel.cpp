#include "Hud/WeaponDrops/WeaponDropViewModel.h"

#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Core/Characters.h"
#include "Core/Components/Weapons.h"
#include "Records/Armory.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(WeaponDropStatViewModel,
    BASE(Kvd::Mvvm::IVersioned) PROPERTIES(statRef, value, difference, valueRatio, currentValueRatio, isBetter))
DESCRIBE(WeaponDropViewModel, BASE(Kvd::Mvvm::IVersioned) PROPERTIES(weaponRef, assets, hasElement, ammoStock, isBetter,
                                  isWorse, needsSubscription, stats) ACTIONS(Take))

WeaponDropStatViewModel::WeaponDropStatViewModel(
    Ref<VisualStatRef> stat, const WeaponDropData& dropped, const WeaponDropData& current)
    : statRef(stat) {
    const double newValue = dropped.GetStatValue(stat), change = newValue - current.GetStatValue(stat);
    const String pattern = "{0:F" + ToText(stat->digitsCount) + "}";
    value = Format(pattern, newValue);
    const String amount = Format(pattern, std::abs(change));
    difference = amount == Format(pattern, 0.0) ? String("") : (change > 0 ? "+" : "-") + amount;
    isBetter = (change > 0) != stat->inversed;

    const double min = dropped.GetMinStat(stat), range = dropped.GetMaxStat(stat) - min;
    const auto ratio = [&](double number) {
        return range == 0 ? 0 : static_cast<float>(std::clamp((number - min) / range, 0.0, 1.0));
    };
    valueRatio = ratio(newValue);
    currentValueRatio = ratio(newValue - change);
}

WeaponDropViewModel::WeaponDropViewModel(Contexts& contexts, GameEntity drop) : _contexts(contexts), _drop(drop) {
    const WeaponDropData& data = GetDroppedWeaponData(drop);
    weaponRef = data.weaponRef();
    assets = contexts.singleton.services().Resolve<WeaponDropTooltipAssetProvider>()->Get(weaponRef);
    needsSubscription = NeedsSubscription(contexts.singleton, data);
    hasElement = !assets.elementalIcon.IsNullOrEmpty();

    ammoStock = "∞";
    for (const AmmoState& stock : GetActiveCharacter(contexts.game).Get<AmmoStatesComponent>().ammoStates)
        if (stock.ammoRef == weaponRef->ammoRef && stock.amount) ammoStock = ToText(*stock.amount);

    const Ref<WeaponRef> replaced = GetWeaponRefInEquipTargetWeaponSlot(contexts.game);
    isBetter = !replaced || data.stars() > replaced->rarityRef->rarityStars;
    isWorse = replaced && data.stars() < replaced->rarityRef->rarityStars;

    const auto current = GetCurrentWeaponDropData(contexts);
    std::vector<std::shared_ptr<WeaponDropStatViewModel>> rows;
    for (const Ref<VisualStatRef> stat : weaponRef->weaponSkinRef->visualStats)
        rows.push_back(std::make_shared<WeaponDropStatViewModel>(stat, data, *current));
    stats = decltype(stats)::element_type::Create([rows] { return rows; }, Kvd::Mvvm::Versioned::immutable);
}

void WeaponDropViewModel::Take() { TryToTakeWeaponDrop(_contexts, _drop); }

} // namespace Gameplay
