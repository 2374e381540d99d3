/*
 * Answers yes or no to questions about open windows, visible elements and current selections.
 * Window conditions turn a name into a view model type through MetaWindows and look for that type
 * among the open dialogs. Many of the others build an element id and ask whether that element is
 * visible, while the armory conditions compare a record with the selection kept in the tutorial
 * context. The two fusion conditions also write the item they found into a field, so that a later
 * node can use it.
 */
#include "Records/Talents.h"
#include "Screens/Tutorial/Nodes/MetaWindow.h"
#include "Screens/Tutorial/Nodes/TutorialTasks.h"

// Conditions on what the player sees and has selected.
namespace Kvd::Tutorial::BehaviourTree {

namespace {

namespace Dialogs = Ibo::UI::Root::RootViewModelExtensions;
namespace Elements = UIElementIdFactory;
using Ibo::UI::DialogsStack;

// Throws for a name that MetaWindows lacks.
const Type& TypeOfWindow(std::string_view name) {
    // The comparison is exact, including upper and lower case.
    const auto* window = std::ranges::find(MetaWindows, name, &MetaWindow::name);
    // There are two ways to fail: the table lacks the name, or no type is known under the class
    // name. Both end in a null pointer and the same exception, so a message about a listed name
    // points to its class name.
    const Type* type = window == std::end(MetaWindows) ? nullptr : FindType(window->viewModel);
    if (!type) throw InvalidDataException("There is no window " + String(name) + ".");
    return *type;
}

// Shared by BtTutorialIsOnPageNode and BtTutorialIsOnItemDetailsDialog, so both use the same idea
// of being on top.
bool IsOnTop(const Ibo::UI::Root::IRootViewModel& root, const Type& type) {
    // Built once, on the first call. Without these exceptions an open bar or screen locker could
    // keep the window beneath it from counting as topmost.
    static const Dialogs::Stacks ignoreBarsAndLockers = {
        DialogsStack::bottomBar, DialogsStack::topbar, DialogsStack::screenLocker};
    return Dialogs::IsTopMostDialog(root, type, ignoreBarsAndLockers);
}

// Settles the two special names itself and leaves a named window to IsMetFor(). The derived
// conditions therefore differ only for names of MetaWindows.
struct WindowCondition : TutorialCondition {
    String window; // a name of MetaWindows, "AnyDialog" or "AnyDialogWithTopBar"

private:
    // Called only with a resolved type, never for the two special names.
    virtual bool IsMetFor(const Type& type) const = 0;

    bool OnCheck() final {
        const auto& root = *game().rootViewModel;
        // Excludes the common stack along with the bars and the locker. The loadingScreen stack is
        // not among the exclusions.
        if (window == "AnyDialog")
            return Dialogs::IsAnyDialogExistsExcept(root,
                {DialogsStack::common, DialogsStack::bottomBar, DialogsStack::topbar, DialogsStack::screenLocker});
        // Looks at this one stack alone, so dialogs in other stacks do not count.
        if (window == "AnyDialogWithTopBar")
            return Dialogs::IsAnyDialogExistsInStack(root, {DialogsStack::dialogsWithTopBar});
        // The type is looked up on the first check that needs it and then kept, so window must not
        // change after that. An unknown name throws at this point, not when the tree is loaded.
        if (!_type) _type = &TypeOfWindow(window.View());
        return IsMetFor(*_type);
    }

    // Null until the first lookup. It points to a type owned elsewhere.
    const Type* _type = nullptr;
};
DESCRIBE(WindowCondition, BASE(ConditionTask) FIELDS(window))

// The window is the topmost visible one, apart from bars and lockers.
struct BtTutorialIsOnPageNode final : WindowCondition {
    bool IsMetFor(const Type& type) const override { return IsOnTop(*game().rootViewModel, type); }
};
DESCRIBE(BtTutorialIsOnPageNode, BASE(WindowCondition))

// The window is open, whether or not it can be seen. Not used by the game.
struct BtTutorialIsPageExists final : WindowCondition {
    bool IsMetFor(const Type& type) const override {
        return Dialogs::IsAnyDialogExists(*game().rootViewModel, {&type});
    }
};
DESCRIBE(BtTutorialIsPageExists, BASE(WindowCondition))

TUTORIAL_CONDITION(BtTutorialIsLoadingScreenExists,
    Dialogs::IsAnyDialogExistsInStack(*game().rootViewModel, {DialogsStack::loadingScreen}))
TUTORIAL_CONDITION(BtTutorialIsGameplayStarted, game().uiModel->isGameplayStarted())
TUTORIAL_CONDITION(BtTutorialMayTeach, agent().MayTeach())

// The map is open, with a region that can be played.
TUTORIAL_CONDITION(BtTutorialIsOpenRegionSelected, IsVisible(Elements::CampaignsScreenPlayButton()))
TUTORIAL_CONDITION_OF(BtTutorialIsEquipmentDialogVisible, std::optional<EquipmentId>, equipmentId,
    equipmentId&& IsVisible(Elements::EquipmentItemDetailsDialog(*equipmentId)))
TUTORIAL_CONDITION_OF(BtTutorialIsOnItemDetailsDialog, std::optional<EquipmentId>, equipmentId,
    equipmentId&& IsVisible(Elements::EquipmentItemDetailsDialog(*equipmentId)) &&
        IsOnTop(*game().rootViewModel, TypeOfWindow("ItemDetailsDialog")))
TUTORIAL_CONDITION_OF(BtTutorialIsStoreCategorySelected, EntityRefId, storeCategoryRef,
    IsVisible(Elements::StoreCategory(Record<StoreCategoryRef>(storeCategoryRef))))
TUTORIAL_CONDITION_OF(BtTutorialIsTalentTooltipVisible, EntityRefId, talentRef,
    IsVisible(Elements::TalentTooltip(Record<PlayerTalentRef>(talentRef))))
TUTORIAL_CONDITION_OF(BtTutorialIsExchangeEventWindowTabSelected, ExchangeEvents::Presentation::ExchangeEventWindowTab,
    exchangeEventWindowTab, IsVisible(Elements::ExchangeEventWindowTab(exchangeEventWindowTab)))
TUTORIAL_CONDITION_OF(BtTutorialIsHeroSelected, std::optional<HeroId>, heroId,
    heroId&& heroes().GetHeroRef(*heroId) == game().landingScreenBackgroundModel->scene().foregroundHero()->heroRef())

TUTORIAL_CONDITION_OF(BtTutorialIsWeaponGroupSelected, EntityRefId, weaponGroup,
    game().tutorialContext->armoryScreen.selectedWeaponGroup == Record<WeaponGroupRef>(weaponGroup))
TUTORIAL_CONDITION_OF(BtTutorialIsBBWeaponGroupSelected, EntityRefId, weaponGroupRefId,
    game().tutorialContext->armoryScreen.selectedWeaponGroup == Record<WeaponGroupRef>(weaponGroupRefId))
TUTORIAL_CONDITION_OF(BtTutorialIsWeaponSkinSelected, EntityRefId, weaponSkin,
    game().tutorialContext->armoryScreen.selectedWeaponSkin == Record<WeaponSkinRef>(weaponSkin))
TUTORIAL_CONDITION_OF(BtTutorialIsBBWeaponSkinSelected, EntityRefId, weaponSkinRefId,
    game().tutorialContext->armoryScreen.selectedWeaponSkin == Record<WeaponSkinRef>(weaponSkinRefId))

// Compares the selection in the fusion window with the suggested fusion.
struct FusionSelectionCondition : TutorialCondition {
    // Its item and components may be dereferenced only after IsEmpty() has returned false; both
    // derived conditions test that first.
    BtTutorialFusionSuggestionData fusionableEquipment;

protected:
    // An item can be in the window as a component or as the target, and either role counts. Which
    // of the two it was suggested for is not compared.
    bool IsSelected(EquipmentId item) const {
        return IsVisible(Elements::FusionComponentsReady(item)) || IsVisible(Elements::FusionTargetSelection(item));
    }
};
DESCRIBE(FusionSelectionCondition, BASE(ConditionTask) FIELDS(fusionableEquipment))

struct BtTutorialIsAnyFusionableEquipmentNeedSelect final : FusionSelectionCondition {
    // Keeps its earlier value when the check is false, so it means something only after a true
    // result.
    std::optional<EquipmentId> needSelectEquipmentId; // receives the first such item

    bool OnCheck() override {
        // Does more than test: it also records the item that is missing. It must therefore run on
        // the items in the order in which the player should be led to them.
        const auto isMissing = [this](EquipmentId item) {
            if (IsSelected(item)) return false;
            needSelectEquipmentId = item;
            return true;
        };
        // The target is tested before the components, and the search stops at the first one
        // missing. With target A and component B selected but component C not, the result is true
        // and needSelectEquipmentId is C. With all three selected it is false.
        return !fusionableEquipment.IsEmpty() &&
               (isMissing(*fusionableEquipment.item) ||
                   std::ranges::any_of(*fusionableEquipment.fusionComponents, isMissing));
    }
};
DESCRIBE(BtTutorialIsAnyFusionableEquipmentNeedSelect, BASE(FusionSelectionCondition) FIELDS(needSelectEquipmentId))

struct BtTutorialIsWrongFusionItemSelected final : FusionSelectionCondition {
    // Like needSelectEquipmentId, it is written only when the check is true.
    std::optional<EquipmentId> wrongEquipmentId; // receives the first such item

    bool OnCheck() override {
        if (fusionableEquipment.IsEmpty()) return false;
        // Goes through the equipment itself, since a wrong item is by definition not part of the
        // suggestion.
        for (const EquipmentId item : equipment().GetAll()) {
            // Skips the suggested target, the suggested components and whatever is not selected.
            // If the suggestion is A with B and C, and the player has selected A and D, the loop
            // passes A and stops at D.
            if (item == fusionableEquipment.item || fusionableEquipment.fusionComponents->Contains(item) ||
                !IsSelected(item))
                continue;
            wrongEquipmentId = item;
            return true;
        }
        return false;
    }
};
DESCRIBE(BtTutorialIsWrongFusionItemSelected, BASE(FusionSelectionCondition) FIELDS(wrongEquipmentId))

} // namespace

} // namespace Kvd::Tutorial::BehaviourTree
