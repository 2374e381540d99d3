#pragma once
#include "Equipment/EquipmentModel.h"
#include "Records/Talents.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Features::TalentsCommon::Presentation {

// What the tiles of hero talents and of player talents have in common.
class TalentViewModel : public Mvvm::IVersioned {
public:
    int32_t version() const override { return _equipment->version() + _uiModel->version(); }

    const Ref<TalentBaseRef> talentRef;
    const List<Ref<ModifierRef>>& modifierRefs() const { return talentRef->modifiers; }
    String description() const { return _description.value(); }
    // A gear score talent adds flat health or attack.
    bool isGearScoreTalent() const { return _summary.value().bonusHP != 0 || _summary.value().bonudAttack != 0; }
    int32_t gearScoreAmount() const { return _summary.value().bonusHP + _summary.value().bonudAttack; }
    virtual bool haveParentTalent() const = 0;
    virtual bool haveChildTalent() const = 0;

    virtual bool isTalentPurchased() const = 0;
    // Returns whether at most the price stands in the way.
    virtual bool isTalentAvailable() const = 0;
    virtual bool isLockedByPrev() const = 0;
    bool isLocked() const { return !isTalentPurchased() && !isTalentAvailable(); }
    virtual bool canPurchase() const = 0;
    std::shared_ptr<InventoryPriceViewModel> purchasePrice() const { return _price.value(); }
    void OnPurchaseButtonClicked();

    bool isTooltipVisible() const { return _tooltipMark.has_value(); }
    void OnTooltipShow() { _tooltipMark = _uiModel->OnElementVisible(UIElementIdFactory::TalentTooltip(talentRef)); }
    void OnTooltipHide() { _tooltipMark.reset(); }

    bool isHighlighted() const { return _uiModel->IsElementHighlighted(UIElementIdFactory::TalentItem(talentRef)); }
    bool isTooltipHighlighted() const {
        return _uiModel->IsElementHighlighted(UIElementIdFactory::TalentTooltip(talentRef));
    }
    bool isItemOrTooltipHighlighted() const { return isHighlighted() || isTooltipHighlighted(); }

protected:
    TalentViewModel(Ref<TalentBaseRef> talent, Jub::DI::IScope& scope);

private:
    virtual void PurchaseTalent() const = 0;

    const std::shared_ptr<EquipmentModel> _equipment;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const std::shared_ptr<IFundsRegulator> _funds;
    const Mvvm::ValueQuery<ModifiersSummary> _summary;
    const Mvvm::ValueQuery<String> _description;
    const CachedChild<InventoryPriceViewModel> _price;
    std::optional<Disposable> _tooltipMark;
};
DESCRIBED(TalentViewModel)

} // namespace Kvd::Features::TalentsCommon::Presentation

using Kvd::Features::TalentsCommon::Presentation::TalentViewModel;
