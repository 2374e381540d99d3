#pragma once
#include "Armory/ArmoryUIModel.h"
#include "Screens/Armory/WeaponSkinViewModel.h"
#include "Screens/FindItem/FindItemPlaceViewModel.h"
#include "Tutorial/TutorialContext.h"

namespace Kvd::Features::Armory::Presentation {

class ArmoryGroupViewModel;

// Each opens a window of a skin, and completes when that window is closed.
struct ShowSkinRarityUpgradeWindow : std::function<Async<>(WeaponSkinId skinId, CancellationToken token)> {
    using function::function;
};
struct ShowPerkListWindow : std::function<Async<>(WeaponSkinId skinId, CancellationToken token)> {
    using function::function;
};

// A skin in the armory, with its selection, its badge and the ways to get or improve it.
class ArmorySkinViewModel final : public WeaponSkinViewModel, public std::enable_shared_from_this<ArmorySkinViewModel> {
public:
    ArmorySkinViewModel(WeaponSkinId id, ArmoryGroupViewModel* group, std::shared_ptr<ArmoryUIModel> armoryUIModel,
        std::shared_ptr<MetaNavigator> uiModel, OwnScope scope);

    ArmoryGroupViewModel& rootContext;
    bool isSelected() const;
    // Selects the skin, and marks it as seen if it is unlocked.
    void Select();
    void Equip() const;

    // Has the skin a badge? New ones have, and those that tokens can upgrade.
    bool badgeVisible() const { return _armoryUIModel->IsNewSkin(_record) || canUpgradeRarityWithTokens(); }
    bool canUpgradeRarityWithTokens() const;
    bool isDefaultRarity() const { return skinRarity() == _rules.weaponsConfigRef()->defaultRarity; }
    // Returns nullptr unless the skin has exactly one perk.
    std::shared_ptr<WeaponPerkRefViewModel> singleVisiblePerk() const;
    void showRarityUpgrade() const { (*_scope->Resolve<ShowSkinRarityUpgradeWindow>())(weaponSkinId, {}).Detach(); }
    void showPerkPurchase() const { (*_scope->Resolve<ShowPerkListWindow>())(weaponSkinId, {}).Detach(); }

    const ViewModels<FindItemPlaceViewModel> findItemPlaces;
    // Can the skin be found or bought? Not when it is unlocked, or when a task will unlock it.
    bool canBeFound() const { return isPurchasable() && HasPlaceInStock(); }
    bool outOfStock() const { return isPurchasable() && !HasPlaceInStock(); }
    void showFindItem() const;

    bool isUnlockedBySubscription() const { return bool(subscription()); }
    bool isSubscriptionAvailable() const;
    void showSubscription() const;

    bool isHighlightedSkinItem() const { return Is(UIElementIdFactory::WeaponSkin(_record)); }
    bool isHighlightedEquipButton() const { return Is(UIElementIdFactory::WeaponSkinEquipButton(_record)); }
    bool isHighlightedRarityUpgradeButton() const { return Is(UIElementIdFactory::WeaponSkinRarityUpgradeButton()); }

private:
    bool Is(const UIElementId& highlighted) const { return _uiModel->IsElementHighlighted(highlighted); }
    bool HasPlaceInStock() const;
    // Returns the subscription that the skin's unlock task waits for, if any.
    Ref<SubscriptionRef> subscription() const;

    const Ref<WeaponSkinRef> _record;
    const std::shared_ptr<ArmoryUIModel> _armoryUIModel;
    const std::shared_ptr<MetaNavigator> _uiModel;
};
DESCRIBED(ArmorySkinViewModel)
using ArmorySkinViewModelFactory = ViewModelFactory<ArmorySkinViewModel, WeaponSkinId, ArmoryGroupViewModel*>;

// A category of the armory, or the preview screen.
struct IArmorySelectedGroupContainer {
    virtual ~IArmorySelectedGroupContainer() = default;

    virtual std::shared_ptr<ArmoryGroupViewModel> selectedGroup() const = 0;
    virtual void selectedGroup(std::shared_ptr<ArmoryGroupViewModel> group) = 0;
};

// A weapon in the armory, with one of its skins selected.
class ArmoryGroupViewModel final : public WeaponGroupViewModel,
                                   public std::enable_shared_from_this<ArmoryGroupViewModel> {
public:
    ArmoryGroupViewModel(Ref<WeaponGroupRef> group, IArmorySelectedGroupContainer* container,
        std::shared_ptr<ArmoryModel> armory, std::shared_ptr<WeaponSkinViewModelFactory> makeWeaponSkin,
        std::shared_ptr<ArmorySkinViewModelFactory> makeSkin, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<TutorialContext> tutorial);

    IArmorySelectedGroupContainer& rootContext;
    bool isSelected() const { return rootContext.selectedGroup().get() == this; }
    // Selects the group and its equipped skin, or else the first skin.
    void Select();

    // The group's skins in their sorting order.
    const ViewModels<ArmorySkinViewModel> armorySkins;
    std::shared_ptr<ArmorySkinViewModel> equippedOrDefaultSkin() const;
    std::shared_ptr<ArmorySkinViewModel> selectedSkin() const;
    void selectedSkin(std::shared_ptr<ArmorySkinViewModel> skin) { _selectedSkin = std::move(skin); }
    int32_t selectedSkinIndex() const { return IndexOfFirst(armorySkins, &ArmorySkinViewModel::isSelected); }

    bool isLocked() const { return std::ranges::none_of(*armorySkins, &WeaponSkinViewModel::isUnlocked); }
    // Is the group equipped? Never in a category where each group has its own equipped skin.
    bool isEquipped() const;
    bool badgeVisible() const { return std::ranges::any_of(*armorySkins, &ArmorySkinViewModel::badgeVisible); }
    bool isHighlighted() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::WeaponGroup(weaponGroupRef));
    }
    bool isHighlightedAnySkinItem() const {
        return std::ranges::any_of(*armorySkins, &ArmorySkinViewModel::isHighlightedSkinItem);
    }

private:
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<TutorialContext> _tutorialContext;
    mutable std::shared_ptr<ArmorySkinViewModel> _selectedSkin;
};
DESCRIBED(ArmoryGroupViewModel)
using ArmoryGroupViewModelFactory =
    ViewModelFactory<ArmoryGroupViewModel, Ref<WeaponGroupRef>, IArmorySelectedGroupContainer*>;

} // namespace Kvd::Features::Armory::Presentation
