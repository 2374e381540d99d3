#pragma once
#include "Screens/Equipment/OutfitViewModel.h"
#include "Screens/Equipment/SortableEquipmentItemsViewModel.h"
#include "Screens/Settings/SettingsToggleViewModel.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"
#include "Settings/FeatureToggles.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Tooltips/TooltipViewModels.h"

namespace Kvd::Features::Equipment::Presentation {

// Opens the fusion window, and completes when it is closed.
struct ShowEquipmentFusion : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// The equipment page: the hero's outfit, and the items that he does not wear.
class EquipmentScreenViewModel final : public Ibo::UI::RootDialog<>,
                                       public Mvvm::IVersioned,
                                       public Ibo::UI::ICustomBackButtonHandler,
                                       public IDisposable {
public:
    EquipmentScreenViewModel(std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<BadgesModel> badges,
        std::shared_ptr<IReference> reference, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<FeatureToggles> toggles, std::shared_ptr<ShowEquipmentFusion> showFusion,
        std::shared_ptr<OutfitViewModelFactory> makeOutfit, std::shared_ptr<EquipmentItemViewModelFactory> makeItem,
        std::shared_ptr<SortableEquipmentViewModelFactory> makeSortable,
        std::shared_ptr<EquipmentSetViewModelFactory> makeSet,
        std::shared_ptr<SubscriptionMascotViewModelFactory> makeMascot);

    int32_t version() const override { return _equipment->version() + _uiModel->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }
    bool OnBackButtonPressed() override { return false; }
    void Dispose() override { _visibleMark.Dispose(); }

    const bool use3DBackground;
    const std::shared_ptr<SubscriptionMascotViewModel> subscriptionMascot;
    const std::shared_ptr<NameWithDescriptionTooltipRefViewModel> healthInfoTooltip, powerInfoTooltip;
    const std::shared_ptr<SortableEquipmentItemsViewModel> sortableEquipment;
    const std::shared_ptr<OutfitViewModel> outfit;
    const ViewModels<IEquipmentSetViewModel> activeSets;
    bool activeSetsEmpty() const { return activeSets->Count() == 0; }
    const Settings::Presentation::SettingsToggle maskToggle;

    void ShowFusionWindow() const { (*_showFusion)({}).Detach(); }
    // Is fusion shown? Not until one is possible for the first time.
    bool IsShowFusionVisible() const;
    bool isShowFusionHighlighted() const { return _uiModel->IsElementHighlighted(UIElementIdFactory::FusionButton()); }
    bool isFusionBadgeVisible() const { return _badges->fusionBadgesModel.IsAnyFusionAvailable(); }
    // Considers worn items too.
    bool isAnyItemHighlighted() const;

private:
    const std::shared_ptr<EquipmentModel> _equipment;
    const std::shared_ptr<BadgesModel> _badges;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<ShowEquipmentFusion> _showFusion;
    Disposable _visibleMark;
};
DESCRIBED(EquipmentScreenViewModel)

} // namespace Kvd::Features::Equipment::Presentation
