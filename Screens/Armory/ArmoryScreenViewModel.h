#pragma once
#include "Screens/Armory/ArmoryGroupViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::Armory::UI {
class ArmoryScreenViewModel;
}

namespace Kvd::Features::Armory::Presentation {

// A tab of the armory, with one of its weapons selected.
class ArmoryCategoryViewModel final : public IArmorySelectedGroupContainer,
                                      public Mvvm::IVersioned,
                                      public std::enable_shared_from_this<ArmoryCategoryViewModel> {
public:
    // Makes the category for a screen; without one, only the badge may be read.
    ArmoryCategoryViewModel(Ref<WeaponsCategoryRef> category, UI::ArmoryScreenViewModel* screen,
        std::shared_ptr<ArmoryModel> armory, std::shared_ptr<ArmoryGroupViewModelFactory> makeGroup);

    int32_t version() const override { return _armory->version(); }

    const Ref<WeaponsCategoryRef> weaponsCategoryRef;
    UI::ArmoryScreenViewModel* const rootContext;
    bool isSelected() const;
    // Selects the category and its first group.
    void Select();

    // The category's groups in their sorting order.
    const ViewModels<ArmoryGroupViewModel> armoryGroups;
    std::shared_ptr<ArmoryGroupViewModel> selectedGroup() const override { return _selectedGroup; }
    void selectedGroup(std::shared_ptr<ArmoryGroupViewModel> group) override { _selectedGroup = std::move(group); }

    bool badgeVisible() const { return std::ranges::any_of(*armoryGroups, &ArmoryGroupViewModel::badgeVisible); }
    // Returns -1 when the tutorial points at none.
    int32_t highlightedGroupIndex() const { return IndexOfFirst(armoryGroups, &ArmoryGroupViewModel::isHighlighted); }
    bool isHighlightedAnyGroup() const { return highlightedGroupIndex() >= 0; }

private:
    const std::shared_ptr<ArmoryModel> _armory;
    std::shared_ptr<ArmoryGroupViewModel> _selectedGroup;
};
DESCRIBED(ArmoryCategoryViewModel)
using ArmoryCategoryViewModelFactory =
    ViewModelFactory<ArmoryCategoryViewModel, Ref<WeaponsCategoryRef>, UI::ArmoryScreenViewModel*>;

// The badge of the armory on the bottom bar.
class ArmoryViewModel final {
public:
    ArmoryViewModel(std::shared_ptr<ArmoryModel> armory, std::shared_ptr<ArmoryCategoryViewModelFactory> makeCategory) {
        for (const Ref<WeaponsCategoryRef> category : armory->rules.GetCategories())
            _categories.Add((*makeCategory)(category, nullptr));
    }

    bool hasBadge() const { return std::ranges::any_of(_categories, &ArmoryCategoryViewModel::badgeVisible); }

private:
    List<std::shared_ptr<ArmoryCategoryViewModel>> _categories;
};

} // namespace Kvd::Features::Armory::Presentation

namespace Kvd::Features::Armory::UI {

using Presentation::ArmoryCategoryViewModel;
using Presentation::ArmoryGroupViewModel;

// The armory page. It has no version, so its view follows the selection in every frame.
class ArmoryScreenViewModel final : public Ibo::UI::RootDialog<>,
                                    public Ibo::UI::ICustomBackButtonHandler,
                                    public IDisposable {
public:
    ArmoryScreenViewModel(std::shared_ptr<ArmoryModel> armory,
        std::shared_ptr<Presentation::ArmoryCategoryViewModelFactory> makeCategory,
        std::shared_ptr<Presentation::ShowArmoryGroupPreviewScreen> showPreview,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, std::shared_ptr<TutorialContext> tutorial);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }
    bool OnBackButtonPressed() override { return false; }
    void Close() override;
    // Clears the selection that the tutorial sees, also when the screen was cancelled.
    void Dispose() override;

    List<std::shared_ptr<ArmoryCategoryViewModel>> categories;
    std::shared_ptr<ArmoryCategoryViewModel> selectedCategory() const { return _selectedCategory; }
    // Selects a category, its first group, and that group's first skin.
    void selectedCategory(std::shared_ptr<ArmoryCategoryViewModel> category);
    const List<Ref<WeaponRarityRef>>& tooltipRarities() const { return _config->armoryTooltipRarities; }

    void showGroupPreview() const;
    // Is the weapon's model shown? Not while another window shows one.
    bool weaponPreviewIsActive() const;

private:
    const Ref<WeaponsConfigRef> _config;
    const std::shared_ptr<Presentation::ShowArmoryGroupPreviewScreen> _showPreview;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    std::shared_ptr<TutorialContext> _tutorialContext; // until the selection is cleared
    std::shared_ptr<ArmoryCategoryViewModel> _selectedCategory;
};
DESCRIBED(ArmoryScreenViewModel)

// One skin at one rarity over the whole screen, with its stats.
class ArmoryGroupPreviewScreenViewModel final : public Ibo::UI::RootDialog<>,
                                                public Presentation::IArmorySelectedGroupContainer {
public:
    ArmoryGroupPreviewScreenViewModel(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity, Ibo::UI::DialogsStack stack,
        std::shared_ptr<Presentation::ArmoryGroupViewModelFactory> makeGroup,
        std::shared_ptr<Presentation::ArmoryWeaponStatsFactory> statsFactory);

    Ibo::UI::DialogsStack dialogsStack() const override { return _stack; }
    std::shared_ptr<ArmoryGroupViewModel> selectedGroup() const override { return armoryGroupViewModel; }
    // The preview keeps its group.
    void selectedGroup(std::shared_ptr<ArmoryGroupViewModel>) override {}

    const Ref<WeaponRarityRef> rarityRef;
    const std::shared_ptr<ArmoryGroupViewModel> armoryGroupViewModel;
    const ViewModels<WeaponStatViewModel> weaponStats;

private:
    const Ibo::UI::DialogsStack _stack;
};
DESCRIBED(ArmoryGroupPreviewScreenViewModel)

} // namespace Kvd::Features::Armory::UI
