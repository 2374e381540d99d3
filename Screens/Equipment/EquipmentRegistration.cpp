#include "Screens/Equipment/EquipmentFusionWindowViewModel.h"
#include "Screens/Equipment/EquipmentRefDetailsWindowViewModel.h"
#include "Screens/Equipment/EquipmentScreenViewModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/PageEntries.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Equipment::Presentation {

static const MetaScopeEntry equipmentRegistration([](Jub::DI::IScopeConfiguration& scope) {
    using enum Ibo::UI::Root::Background;
    scope.Bind<BadgesModel>();
    BindFactories<EquipmentStatViewModelFactory, EquipmentPerkViewModelFactory, EquipmentRarityGroupRefViewModelFactory,
        EquipmentSetSlotViewModelFactory, EquipmentSetBonusViewModelFactory, EquipmentSetViewModelFactory,
        EquipmentItemViewModelFactory, EquipmentRefViewModelFactory, SortableEquipmentViewModelFactory,
        EquipmentSlotViewModelFactory, OutfitViewModelFactory>(scope);
    BindWindow<Ibo::UI::Meta::ShowEquipmentScreen, EquipmentScreenViewModel>(scope);
    BindWindow<ShowEquipmentRefDetails, EquipmentRefDetailsWindowViewModel>(scope);
    BindWindow<ShowEquipmentInstanceDetails, EquipmentInstanceDetailsWindow>(scope);
    BindWindow<ShowEquipmentRecycleDialog, EquipmentRecycleWindowViewModel>(scope, Blurred);
    BindWindow<ShowEquipmentFusion, EquipmentFusionWindowViewModel>(scope, Blurred);
    BindWindow<ShowSingleFusionSuccessWindow, EquipmentSingleFusionSuccessWindowViewModel>(scope, Blurred);
    BindWindow<ShowMultipleFusionSuccessWindow, EquipmentMultipleFusionSuccessWindowViewModel>(scope, Blurred);
});

static const PageBadge equipmentPageBadge(MainPages::Equipment, [](Jub::DI::IScope& scope) {
    const auto badges = scope.Resolve<BadgesModel>();
    return badges->levelUpBadgesModel.IsAnyLevelUpReady() || badges->equipBadgesModel.IsAnyRecommendedToEquip() ||
           badges->fusionBadgesModel.IsAnyFusionAvailable();
});

} // namespace Kvd::Features::Equipment::Presentation
