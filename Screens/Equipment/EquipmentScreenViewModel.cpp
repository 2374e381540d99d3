#include "Screens/Equipment/EquipmentScreenViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(EquipmentScreenViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(use3DBackground, subscriptionMascot,
        healthInfoTooltip, powerInfoTooltip, sortableEquipment, outfit, activeSets, activeSetsEmpty, maskToggle,
        IsShowFusionVisible, isShowFusionHighlighted, isFusionBadgeVisible, isAnyItemHighlighted)
        ACTIONS(ShowFusionWindow) IMMUTABLE(use3DBackground, healthInfoTooltip, powerInfoTooltip) VOLATILE(maskToggle))

static ViewModels<EquipmentListItemViewModel> ListUnwornItems(
    const std::shared_ptr<EquipmentModel>& equipment, std::shared_ptr<EquipmentItemViewModelFactory> makeItem) {
    const auto getIds = [equipment] {
        List<EquipmentId> ids = equipment->rules.GetAll();
        ids.RemoveIf([&](EquipmentId id) { return equipment->rules.IsEquipped(id); });
        return ids;
    };
    const auto makeEntry = [makeItem = std::move(makeItem)](EquipmentId id) {
        return std::make_shared<EquipmentListItemViewModel>((*makeItem)(id));
    };
    return MakeViewModels<EquipmentListItemViewModel>(getIds, makeEntry, equipment);
}

static List<Ref<EquipmentSetRef>> GetActiveSets(const EquipmentRules& rules, const IReference& reference) {
    List<Ref<EquipmentSetRef>> sets;
    for (const Ref<EquipmentSetRef> set : reference.GetAll<EquipmentSetRef>())
        if (rules.IsSetActive(set)) sets.Add(set);
    return sets;
}

EquipmentScreenViewModel::EquipmentScreenViewModel(std::shared_ptr<EquipmentModel> equipment,
    std::shared_ptr<BadgesModel> badges, std::shared_ptr<IReference> reference, std::shared_ptr<MetaNavigator> uiModel,
    std::shared_ptr<FeatureToggles> toggles, std::shared_ptr<ShowEquipmentFusion> showFusion,
    std::shared_ptr<OutfitViewModelFactory> makeOutfit, std::shared_ptr<EquipmentItemViewModelFactory> makeItem,
    std::shared_ptr<SortableEquipmentViewModelFactory> makeSortable,
    std::shared_ptr<EquipmentSetViewModelFactory> makeSet,
    std::shared_ptr<SubscriptionMascotViewModelFactory> makeMascot)
    : use3DBackground(toggles->use3DBackground()), subscriptionMascot((*makeMascot)()),
      healthInfoTooltip(std::make_shared<NameWithDescriptionTooltipRefViewModel>(
          equipment->rules.GetConfigRef()->healthInfoTooltipRef)),
      powerInfoTooltip(std::make_shared<NameWithDescriptionTooltipRefViewModel>(
          equipment->rules.GetConfigRef()->powerInfoTooltipRef)),
      sortableEquipment((*makeSortable)(ListUnwornItems(equipment, std::move(makeItem)), nullptr)),
      outfit((*makeOutfit)()), activeSets(MakeViewModels<IEquipmentSetViewModel>(
                                   [equipment, reference = std::move(reference)] {
                                       return GetActiveSets(equipment->rules, *reference);
                                   }, *makeSet, equipment)),
      maskToggle(std::make_shared<Settings::Presentation::SettingsToggleViewModel>(
          [equipment] { return equipment->rules.IsMaskVisibleOnHeroModel(); },
          [equipment](bool isVisible) { equipment->SetMaskVisibilityOnHeroModel(isVisible); })),
      _equipment(std::move(equipment)), _badges(std::move(badges)), _uiModel(std::move(uiModel)),
      _showFusion(std::move(showFusion)),
      _visibleMark(_uiModel->OnElementVisible(UIElementIdFactory::EquipmentScreen())) {}

bool EquipmentScreenViewModel::IsShowFusionVisible() const {
    return isShowFusionHighlighted() || _equipment->rules.GetTotalFusionCount() > 0 ||
           _equipment->rules.IsAnyFusionReady();
}

bool EquipmentScreenViewModel::isAnyItemHighlighted() const {
    return std::ranges::any_of(_badges->allEquipment(),
        [this](EquipmentId id) { return _uiModel->IsElementHighlighted(UIElementIdFactory::EquipmentItem(id)); });
}

} // namespace Kvd::Features::Equipment::Presentation
