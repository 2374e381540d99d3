/*
 * Tracks which weapon and which skin are selected in the armory, and works out what can be done
 * with each skin. Selection is stored one level up: the container holds the selected group and the
 * group holds its selected skin, so an item learns its state by comparing itself with what
 * rootContext returns. Selecting a group goes on to select one of its skins, and both steps record
 * the choice in the tutorial context.
 */
#include "Screens/Armory/ArmoryGroupViewModel.h"

#include "Records/FeatureConditions.h"
#include "Records/PlayerConditions.h"
#include "Records/Tasks.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Subscriptions/SubscriptionRules.h"

namespace Kvd::Features::Armory::Presentation {

DESCRIBE(ArmorySkinViewModel,
    BASE(WeaponSkinViewModel) PROPERTIES(isSelected, badgeVisible, canUpgradeRarityWithTokens, isDefaultRarity,
        singleVisiblePerk, canBeFound, outOfStock, isUnlockedBySubscription, isSubscriptionAvailable,
        isHighlightedSkinItem, isHighlightedEquipButton, isHighlightedRarityUpgradeButton)
        ACTIONS(Select, Equip, showRarityUpgrade, showPerkPurchase, showFindItem, showSubscription)
            VOLATILE(isSelected, isHighlightedSkinItem, isHighlightedEquipButton, isHighlightedRarityUpgradeButton))
DESCRIBE(ArmoryGroupViewModel,
    BASE(WeaponGroupViewModel) PROPERTIES(isSelected, armorySkins, equippedOrDefaultSkin, selectedSkin,
        selectedSkinIndex, isLocked, isEquipped, badgeVisible, isHighlighted, isHighlightedAnySkinItem) ACTIONS(Select)
        VOLATILE(isSelected, selectedSkin, selectedSkinIndex, isHighlighted, isHighlightedAnySkinItem))

ArmorySkinViewModel::ArmorySkinViewModel(WeaponSkinId id, ArmoryGroupViewModel* group,
    std::shared_ptr<ArmoryUIModel> armoryUIModel, std::shared_ptr<MetaNavigator> uiModel, OwnScope scope)
    : WeaponSkinViewModel(id, std::move(scope)), rootContext(*group),
      findItemPlaces(MakeViewModels<FindItemPlaceViewModel>([this]() -> auto& { return _record->retrievePlaces; },
          [this](Ref<ItemRetrievePlaceRef> place) {
              return (*_scope->Resolve<FindItemPlaceViewModelFactory>())(place, _record, 1);
          }, _armory)),
      _record(_rules.GetSkinRef(id)), _armoryUIModel(std::move(armoryUIModel)), _uiModel(std::move(uiModel)) {
    // Drops the places for which the factory gave nothing, so that HasPlaceInStock can use each
    // entry without a null check.
    findItemPlaces->filter([](const auto& place) { return place != nullptr; });
}

// Asking may itself settle the selection: a group with no choice yet picks its equipped or first
// skin inside selectedSkin().
bool ArmorySkinViewModel::isSelected() const { return rootContext.selectedSkin().get() == this; }

void ArmorySkinViewModel::Select() {
    rootContext.selectedSkin(shared_from_this());
    _scope->Resolve<TutorialContext>()->armoryScreen.selectedWeaponSkin = _record;
    if (_armoryUIModel->IsNewSkin(_record)) _armoryUIModel->SetSkinPresented(_record);
}

void ArmorySkinViewModel::Equip() const {
    if (canEquip()) _armory->Equip(weaponSkinId);
}

bool ArmorySkinViewModel::canUpgradeRarityWithTokens() const {
    // One locked rarity that tokens can upgrade is enough.
    return canUpgradeRarity() && std::ranges::any_of(*rarities, [](const auto& rarity) {
        return rarity->isRarityLocked() && rarity->CanUpgradeWithTokens();
    });
}

std::shared_ptr<WeaponPerkRefViewModel> ArmorySkinViewModel::singleVisiblePerk() const {
    return weaponPerks->Count() == 1 ? (*weaponPerks)[0] : nullptr;
}

bool ArmorySkinViewModel::HasPlaceInStock() const {
    // For a skin without places, all_of holds on the empty range, so this returns false and the
    // skin counts as out of stock. With two places, one of them sold out, it returns true.
    return !std::ranges::all_of(*findItemPlaces, &FindItemPlaceViewModel::isOutOfStock);
}

void ArmorySkinViewModel::showFindItem() const { (*_scope->Resolve<ShowFindIn>())(_record, true).Detach(); }

Ref<SubscriptionRef> ArmorySkinViewModel::subscription() const {
    // Follows the chain from task to condition to subscription. A task or condition of another
    // type makes the cast null, and the result is then null too.
    const auto task = _record->unlockTaskRef.As<WaitConditionMetTaskRef>();
    const auto condition = task ? task->condition.As<SubscriptionActiveConditionRef>() : nullptr;
    return condition ? condition->subscriptionRef : nullptr;
}

bool ArmorySkinViewModel::isSubscriptionAvailable() const {
    // The null test comes first, so the rules are asked only about a subscription that exists.
    return subscription() && _scope->Resolve<MetaModel>()->rules.Get<SubscriptionRules>().IsAvailable(subscription());
}

void ArmorySkinViewModel::showSubscription() const {
    // Call this only for a skin whose isUnlockedBySubscription() is true, since the subscription
    // is passed on without a check.
    const SubscriptionId id =
        _scope->Resolve<MetaModel>()->rules.Get<SubscriptionRules>().GetSubscriptionId(subscription());
    (*_scope->Resolve<Ibo::UI::Meta::ShowSubscriptionsWindow>())(id, {}).Detach();
}

ArmoryGroupViewModel::ArmoryGroupViewModel(Ref<WeaponGroupRef> group, IArmorySelectedGroupContainer* container,
    std::shared_ptr<ArmoryModel> armory, std::shared_ptr<WeaponSkinViewModelFactory> makeWeaponSkin,
    std::shared_ptr<ArmorySkinViewModelFactory> makeSkin, std::shared_ptr<MetaNavigator> uiModel,
    std::shared_ptr<TutorialContext> tutorial)
    : WeaponGroupViewModel(group, std::move(armory), std::move(makeWeaponSkin)), rootContext(*container),
      armorySkins(MakeViewModels<ArmorySkinViewModel>([this] { return _armory->GetWeaponSkins(weaponGroupRef); },
          [this, makeSkin = std::move(makeSkin)](WeaponSkinId id) { return (*makeSkin)(id, this); }, _armory)),
      _uiModel(std::move(uiModel)), _tutorialContext(std::move(tutorial)) {
    // The order also decides the default skin: equippedOrDefaultSkin falls back to index 0, which
    // is a skin with the lowest sortingOrder.
    armorySkins->sortingComparison(Mvvm::ComparisonBuilder<std::shared_ptr<ArmorySkinViewModel>>()
            .Ascending([](const auto& skin) {
        return skin->skinRef()->weaponSkinRef->sortingOrder;
    }).Build());
}

void ArmoryGroupViewModel::Select() {
    rootContext.selectedGroup(shared_from_this());
    _tutorialContext->armoryScreen.selectedWeaponGroup = weaponGroupRef;
    // Goes through the skin's own Select, so opening a weapon also marks this skin as presented if
    // it was new.
    equippedOrDefaultSkin()->Select();
}

std::shared_ptr<ArmorySkinViewModel> ArmoryGroupViewModel::equippedOrDefaultSkin() const {
    // With no skin equipped, the negative index from the search is raised to 0; with the third
    // equipped, the index is 2. The group needs at least one skin, as an empty list has no element
    // 0.
    return (*armorySkins)[std::max(IndexOfFirst(armorySkins, &WeaponSkinViewModel::isEquipped), 0)];
}

std::shared_ptr<ArmorySkinViewModel> ArmoryGroupViewModel::selectedSkin() const {
    // The first read stores the choice. Equipping another skin later does not move the selection;
    // after this, only the setter does.
    if (!_selectedSkin) _selectedSkin = equippedOrDefaultSkin();
    return _selectedSkin;
}

bool ArmoryGroupViewModel::isEquipped() const {
    return !weaponGroupRef->categoryRef->multipleSkinSelectionEnabled &&
           std::ranges::any_of(*armorySkins, &WeaponSkinViewModel::isEquipped);
}

} // namespace Kvd::Features::Armory::Presentation
