#include "Screens/BattlePass/BattlePassWindowViewModel.h"

#include "Bindings/ContextualExtensions.h"
#include "Records/GameConfig.h"
#include "Screens/Armory/WeaponSkinRefViewModel.h"
#include "Screens/Heroes/HeroViewModel.h"

namespace Kvd::BattlePass::Presentation {

DESCRIBE(BattlePassWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(battlePassViewModel, lastVisibleIndex, primaryReward,
        hasNextPrimaryReward, selectedReward, isSelectedHeroOwned, scrollIndex, scrollIndexInitial, isQuestsBadgeActive,
        isQuestsButtonHighlighted, claimAll, showPurchasePremium, showPurchaseLevels, showFinestReward)
        ACTIONS(ShowNextPrimaryReward, ShowCurrentMilestone, ShowQuests))

BattlePassWindowViewModel::BattlePassWindowViewModel(BattlePassId id, Ref<InventoryRef> targetReward,
    std::shared_ptr<MetaNavigator> navigator, std::shared_ptr<BattlePassUIModel> uiModel,
    const BattlePassViewModelFactory& makePass, std::shared_ptr<BattlePassModel> model, ShowGenericReward showReward,
    Ref<GameConfigRef> config, ShowBattlePassBoostPremiumWindowViewModel showPremium,
    ShowBattlePassBoostLevelsWindowViewModel showLevels, ShowQuestsWindow showQuests)
    : battlePassViewModel(makePass(id)),
      claimAll(std::make_shared<Mvvm::Command>(
          [this, id] { ShowClaimed(_model->ClaimAllRewards(id)); }, [this] { return _hasRewardsToClaim.value(); })),
      showPurchasePremium(std::make_shared<Mvvm::Command>(
          [this, id, show = std::move(showPremium)] { show(id, _lifetime.Token()).Detach(); },
          [this] { return !battlePassViewModel->isPremiumPurchased(); })),
      showPurchaseLevels(std::make_shared<Mvvm::Command>(
          [this, id, show = std::move(showLevels)] { show(id, _lifetime.Token()).Detach(); })),
      showFinestReward(std::make_shared<Mvvm::Command>([this] { ShowFinestReward(); })),
      _navigator(std::move(navigator)), _model(std::move(model)), _showReward(std::move(showReward)),
      _config(config->battlePassFeatureConfig), _showQuests(std::move(showQuests)),
      _hasRewardsToClaim([this] { return battlePassViewModel->hasRewardsToClaim(); }, _model),
      _isQuestsBadgeActive([uiModel = std::move(uiModel)] { return uiModel->HasCompletedQuest(); }, _model),
      _selectedReward(battlePassViewModel->finestRewardId()) {
    ShowCurrentMilestone();
    if (const Milestone target = FindMilestoneWith(targetReward))
        scrollIndexInitial = target->battlePassMilestoneRefId.index;
}

// The next season of the same pass may be active already.
bool BattlePassWindowViewModel::closeRequested() const {
    return RootDialog::closeRequested() || battlePassViewModel->isExpired() ||
           !_model->rules.IsActive(battlePassViewModel->battlePassRef);
}

BattlePassWindowViewModel::Milestone BattlePassWindowViewModel::FindPrimaryMilestone(int32_t from) const {
    return FindViewModel(battlePassViewModel->milestones, [=](const Milestone& milestone) {
        return milestone->battlePassMilestoneRefId.index >= from && milestone->battlePassMilestoneRef->isPrimary;
    });
}

BattlePassWindowViewModel::Milestone BattlePassWindowViewModel::FindMilestoneWith(Ref<InventoryRef> item) const {
    const auto isWanted = [=](const Reward& reward) { return reward->reward->inventoryItemCountPair.item == item; };
    return FindViewModel(battlePassViewModel->milestones, [&](const Milestone& milestone) {
        return std::ranges::any_of(milestone->commonRewards, isWanted) ||
               std::ranges::any_of(milestone->premiumRewards, isWanted);
    });
}

void BattlePassWindowViewModel::lastVisibleIndex(int32_t index) {
    index = std::max(index, 0);
    if (std::exchange(_lastVisibleIndex, index) == index) return;
    scrollIndex = -1; // the arrow may lead to the same reward again
    _primaryReward = FindPrimaryMilestone(index);
    if (_primaryReward)
        _hasNextPrimaryReward = FindPrimaryMilestone(_primaryReward->battlePassMilestoneRefId.index + 1) != nullptr;
}

void BattlePassWindowViewModel::selectedReward(const Reward& reward) {
    _selectedReward = reward;
    if (reward->canClaim()) ShowClaimed(_model->ClaimReward(reward->battlePassRewardId));
}

bool BattlePassWindowViewModel::isSelectedHeroOwned() const {
    const auto hero = std::dynamic_pointer_cast<HeroRefViewModel>(_selectedReward->reward->item);
    return hero && hero->heroByRef()->isHeroUnlocked() && !_selectedReward->isClaimed();
}

void BattlePassWindowViewModel::ShowNextPrimaryReward() {
    scrollIndexInitial = -1;
    scrollIndex = 0;
    if (!_primaryReward) return;
    const Milestone next = FindPrimaryMilestone(_primaryReward->battlePassMilestoneRefId.index + 1);
    if (!next) return;
    scrollIndex = next->battlePassMilestoneRefId.index;
    if (!next->premiumRewards.IsEmpty()) selectedReward(next->premiumRewards[0]);
}

void BattlePassWindowViewModel::ShowCurrentMilestone() {
    scrollIndex = -1;
    scrollIndexInitial = battlePassViewModel->currentMilestone()->battlePassMilestoneRefId.index;
}

void BattlePassWindowViewModel::ShowFinestReward() const {
    const std::shared_ptr<IInventoryItemViewModel> item = battlePassViewModel->finestReward()->item;
    if (const auto hero = std::dynamic_pointer_cast<HeroRefViewModel>(item)) return hero->ShowHeroInfo();
    if (const auto part = std::dynamic_pointer_cast<Heroes::Presentation::HeroPartViewModel>(item))
        return part->heroIdByPart()->heroRef()->ShowHeroInfo();
    if (const auto skin = std::dynamic_pointer_cast<WeaponSkinRefViewModel>(item)) return skin->ShowInfo();
    if (const auto rare = std::dynamic_pointer_cast<RareWeaponRewardRefViewModel>(item))
        return rare->skinRefViewModel->ShowInfo();
    throw NotSupportedException("battle pass show finest reward not implemented for type " + TypeOf(*item).name);
}

// Lets the view of a reward select it in the window around it.
class BattlePassWindowBattlePassRewardExtension final {
public:
    BattlePassWindowBattlePassRewardExtension(
        std::shared_ptr<BattlePassRewardViewModel> reward, const Mvvm::BindingContext& context)
        : _reward(std::move(reward)), _window(context.GetParent<BattlePassWindowViewModel>()) {}

    bool isSelected() const { return _window && _window->selectedReward() == _reward; }
    void Select() const {
        if (_window) _window->selectedReward(_reward);
    }

private:
    std::shared_ptr<BattlePassRewardViewModel> _reward;
    std::shared_ptr<BattlePassWindowViewModel> _window;
};
DESCRIBE(BattlePassWindowBattlePassRewardExtension, PROPERTIES(isSelected) ACTIONS(Select))

static const Mvvm::Extends<BattlePassRewardViewModel, BattlePassWindowBattlePassRewardExtension> passRewardExtension;

} // namespace Kvd::BattlePass::Presentation
