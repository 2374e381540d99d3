/*
 * Drives the armory page and the preview of a single skin. The page makes one category for each
 * category record of the rules, and its constructor selects the first. A selection starts at a
 * category, which hands itself to the screen; the screen resets it to its first group and skin,
 * then stores it. A category keeps no flag of its own, but asks the screen whether it is the
 * selected one. The preview makes its own group and picks the requested skin in it.
 */
#include "Screens/Armory/ArmoryScreenViewModel.h"

#include "Screens/BattlePass/BattlePassWindowViewModel.h"

namespace Kvd::Features::Armory::Presentation {

// The volatile properties depend on the selection or the tutorial, whereas version() reports only
// the armory model's version, which setting a group here does not touch.
DESCRIBE(ArmoryCategoryViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(weaponsCategoryRef, isSelected, armoryGroups, selectedGroup, badgeVisible,
        highlightedGroupIndex, isHighlightedAnyGroup) ACTIONS(Select) IMMUTABLE(weaponsCategoryRef)
        VOLATILE(isSelected, selectedGroup, highlightedGroupIndex, isHighlightedAnyGroup))

ArmoryCategoryViewModel::ArmoryCategoryViewModel(Ref<WeaponsCategoryRef> category, UI::ArmoryScreenViewModel* screen,
    std::shared_ptr<ArmoryModel> armory, std::shared_ptr<ArmoryGroupViewModelFactory> makeGroup)
    : weaponsCategoryRef(category), rootContext(screen),
      armoryGroups(
          MakeViewModels<ArmoryGroupViewModel>([category]() -> auto& { return ArmoryRules::GetWeaponGroups(category); },
              [this, makeGroup = std::move(makeGroup)](Ref<WeaponGroupRef> group) { return (*makeGroup)(group, this); },
              Mvvm::Versioned::immutable)),
      _armory(std::move(armory)) {
    // This order also decides the selection, since the screen's selectedCategory setter takes the
    // group at index 0.
    armoryGroups->sortingComparison(Mvvm::ComparisonBuilder<std::shared_ptr<ArmoryGroupViewModel>>()
            .Ascending([](const auto& group) {
        return group->weaponGroupRef->sortingOrder;
    }).Build());
}

bool ArmoryCategoryViewModel::isSelected() const { return rootContext->selectedCategory().get() == this; }

void ArmoryCategoryViewModel::Select() {
    // Must come first: the screen's setter fills _selectedGroup, which is null until the first
    // selection. The category has to be owned by a shared_ptr for shared_from_this().
    rootContext->selectedCategory(shared_from_this());
    _selectedGroup->Select();
}

} // namespace Kvd::Features::Armory::Presentation

namespace Kvd::Features::Armory::UI {

DESCRIBE(ArmoryScreenViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel)
                                    PROPERTIES(categories, selectedCategory, tooltipRarities, weaponPreviewIsActive)
                                        ACTIONS(showGroupPreview) IMMUTABLE(categories, tooltipRarities))
DESCRIBE(ArmoryGroupPreviewScreenViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(rarityRef, armoryGroupViewModel, weaponStats) ACTIONS(Close)
        IMMUTABLE(rarityRef, armoryGroupViewModel))

ArmoryScreenViewModel::ArmoryScreenViewModel(std::shared_ptr<ArmoryModel> armory,
    std::shared_ptr<Presentation::ArmoryCategoryViewModelFactory> makeCategory,
    std::shared_ptr<Presentation::ShowArmoryGroupPreviewScreen> showPreview,
    std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<TutorialContext> tutorial)
    : _config(armory->rules.weaponsConfigRef()), _showPreview(std::move(showPreview)), _root(std::move(root)),
      _tutorialContext(std::move(tutorial)) {
    // Each category keeps a plain pointer to this screen, so the screen must outlive any use of
    // isSelected() or Select().
    for (const Ref<WeaponsCategoryRef> category : armory->rules.GetCategories())
        categories.Add((*makeCategory)(category, this));
    // Needs at least one category. From here on showGroupPreview() can rely on a category, a group
    // and a skin being set.
    categories[0]->Select();
}

void ArmoryScreenViewModel::Close() {
    Dispose();
    RootDialog::Close();
}

void ArmoryScreenViewModel::Dispose() {
    // Close() calls this too, so it may run twice. The exchange leaves nullptr behind, and a
    // second call then leaves alone whatever armoryScreen holds by that time.
    if (const auto context = std::exchange(_tutorialContext, nullptr)) context->armoryScreen = {};
}

void ArmoryScreenViewModel::selectedCategory(std::shared_ptr<ArmoryCategoryViewModel> category) {
    // Expects a category with at least one group, and a group with at least one skin. Choosing the
    // current category again also goes back to both firsts.
    const std::shared_ptr<ArmoryGroupViewModel> group = (*category->armoryGroups)[0];
    category->selectedGroup(group);
    group->selectedSkin((*group->armorySkins)[0]);
    _selectedCategory = std::move(category);
}

void ArmoryScreenViewModel::showGroupPreview() const {
    const auto skin = _selectedCategory->selectedGroup()->selectedSkin();
    (*_showPreview)(skin->skinRef()->weaponSkinRef, skin->skinRarity(), Ibo::UI::DialogsStack::dialogsWithTopBar, {})
        .Detach();
}

bool ArmoryScreenViewModel::weaponPreviewIsActive() const {
    return !Ibo::UI::Root::RootViewModelExtensions::IsAnyDialogExists(*_root,
        {&TypeOf<ArmoryGroupPreviewScreenViewModel>(), &TypeOf<BattlePass::Presentation::BattlePassWindowViewModel>()});
}

ArmoryGroupPreviewScreenViewModel::ArmoryGroupPreviewScreenViewModel(Ref<WeaponSkinRef> skin,
    Ref<WeaponRarityRef> rarity, Ibo::UI::DialogsStack stack,
    std::shared_ptr<Presentation::ArmoryGroupViewModelFactory> makeGroup,
    std::shared_ptr<Presentation::ArmoryWeaponStatsFactory> statsFactory)
    : rarityRef(rarity), armoryGroupViewModel((*makeGroup)(skin->groupRef, this)),
      weaponStats(statsFactory->Create(skin, [rarity] { return rarity; }, Mvvm::Versioned::immutable)), _stack(stack) {
    const auto& skins = armoryGroupViewModel->armorySkins;
    // Compares the records, because the group has made its own view models for the skins. The
    // third skin of a group gives index 2. The lookup relies on the skin's group listing that
    // skin.
    const auto isShown = [skin](const auto& each) { return each->skinRef()->weaponSkinRef == skin; };
    armoryGroupViewModel->selectedSkin((*skins)[IndexOfFirst(skins, isShown)]);
}

} // namespace Kvd::Features::Armory::UI
