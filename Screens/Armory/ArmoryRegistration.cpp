/*
 * Registers the armory's factories, view models and windows, and gives the armory page its badge.
 * AddArmoryFeature is handed to a static entry, which supplies the scope to configure. Each window
 * binding ties a callable type to a view model, so other code opens a window by resolving that
 * type and calling it.
 */
#include "Screens/Armory/ArmoryScreenViewModel.h"
#include "Screens/Armory/ArmoryWindows.h"
#include "Screens/Armory/WeaponFanfares.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/PageEntries.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Armory::Presentation {

static void AddArmoryFeature(Jub::DI::IScopeConfiguration& scope) {
    namespace Screens = Ibo::UI::Meta;
    using enum Ibo::UI::Root::Background;
    using enum Ibo::UI::Root::Finish;
    scope.Bind<ArmoryWeaponStatsFactory>();
    scope.Bind<ArmoryViewModel>();
    // Groups take the two skin factories in their constructor, so they depend on these bindings.
    BindFactories<WeaponSkinRefViewModelFactory, WeaponSkinViewModelFactory, WeaponPerkRefViewModelFactory,
        WeaponSkinRarityViewModelFactory, ArmorySkinViewModelFactory, ArmoryGroupViewModelFactory,
        ArmoryCategoryViewModelFactory>(scope);
    BindWindow<Screens::ShowArmoryScreen, UI::ArmoryScreenViewModel>(scope);
    BindWindow<ShowArmoryGroupPreviewScreen, UI::ArmoryGroupPreviewScreenViewModel>(scope);
    BindWindow<ShowSkinRarityUpgradeWindow, WeaponSkinRarityUpgradeWindowViewModel>(scope);
    BindWindow<ShowWeaponSkinRarityPurchaseConfirmation, WeaponSkinRarityPurchaseConfirmationWindowViewModel>(scope);
    BindWindow<ShowPerkListWindow, PerkListWindowViewModel>(scope);
    BindWindow<ShowPerkPurchaseWindow, PerkPurchaseWindowViewModel>(scope);
    // The two fanfares name their background and finish; the windows above leave both to the
    // defaults.
    BindWindow<Screens::ShowWeaponSkinRarityUpgradeFanfare, WeaponSkinRarityUpgradeFanfareViewModel>(
        scope, Clear, WhenClosing);
    BindWindow<Screens::ShowNewWeaponFanfare, NewWeaponFanfareViewModel>(scope, Blurred, WhenClosing);
}

static const MetaScopeEntry armoryRegistration(AddArmoryFeature);
// Relies on the binding of ArmoryViewModel above, which it resolves to ask for the badge.
static const PageBadge armoryPageBadge(
    MainPages::Armory, [](Jub::DI::IScope& scope) { return scope.Resolve<ArmoryViewModel>()->hasBadge(); });

} // namespace Kvd::Features::Armory::Presentation
