#include "Screens/Talents/TalentViewModel.h"

#include "Shell/Tooltips/ModifiersDescriptionData.h"

namespace Kvd::Features::TalentsCommon::Presentation {

DESCRIBE(TalentViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(talentRef, description, isGearScoreTalent, gearScoreAmount, haveParentTalent,
        haveChildTalent, isTalentPurchased, isTalentAvailable, isLockedByPrev, isLocked, canPurchase, purchasePrice,
        isTooltipVisible, isHighlighted, isTooltipHighlighted, isItemOrTooltipHighlighted)
        ACTIONS(OnPurchaseButtonClicked, OnTooltipShow, OnTooltipHide) IMMUTABLE(talentRef))

TalentViewModel::TalentViewModel(Ref<TalentBaseRef> talent, Jub::DI::IScope& scope)
    : talentRef(talent), _equipment(scope.Resolve<EquipmentModel>()), _uiModel(scope.Resolve<MetaNavigator>()),
      _funds(scope.Resolve<IFundsRegulator>()),
      _summary([this] { return _equipment->rules.GetModifiersSummary(modifierRefs()); }, Mvvm::Versioned::immutable),
      _description(
          [this, localization = scope.Resolve<ILocalization>()] {
              return ModifiersDescriptionData{talentRef->lidDescription, &modifierRefs()}.GenerateDescription(
                  *localization);
          }, Mvvm::Versioned::immutable),
      _price([talent, makePrice = scope.Resolve<InventoryPriceViewModelFactory>()] {
          return (*makePrice)(talent->purchaseCost);
      }, Mvvm::Versioned::immutable) {}

void TalentViewModel::OnPurchaseButtonClicked() {
    if (!_funds->TryShowInsufficientFunds(talentRef->purchaseCost)) {
        if (!canPurchase()) return;
        PurchaseTalent();
    }
    OnTooltipHide(); // it would cover the dialog about the missing funds
}

} // namespace Kvd::Features::TalentsCommon::Presentation
