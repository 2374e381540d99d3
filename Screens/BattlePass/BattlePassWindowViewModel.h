#pragma once
#include "BattlePass/BattlePassUIModel.h"
#include "Screens/BattlePass/BattlePassBoostLevelsWindowViewModel.h"
#include "Screens/BattlePass/BattlePassBoostPremiumWindowViewModel.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Common/MetaNavigator.h"

namespace Kvd::BattlePass::Presentation {

// The track of a season's levels. It closes by itself when the season ends.
class BattlePassWindowViewModel final : public Ibo::UI::RootDialog<>, public IDisposable {
public:
    using Milestone = std::shared_ptr<BattlePassMilestoneViewModel>;
    using Reward = std::shared_ptr<BattlePassRewardViewModel>;

    // The track opens at the first level that gives `targetReward`, or else at the current level.
    BattlePassWindowViewModel(BattlePassId id, Ref<InventoryRef> targetReward, std::shared_ptr<MetaNavigator> navigator,
        std::shared_ptr<BattlePassUIModel> uiModel, const BattlePassViewModelFactory& makePass,
        std::shared_ptr<BattlePassModel> model, ShowGenericReward showReward, Ref<GameConfigRef> config,
        ShowBattlePassBoostPremiumWindowViewModel showPremium, ShowBattlePassBoostLevelsWindowViewModel showLevels,
        ShowQuestsWindow showQuests);

    // Closes the premium or levels window that was opened from here.
    void Dispose() override { _lifetime.Cancel(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::windowsWithTopBar; }
    bool closeRequested() const override;

    // The view reports the last level that it shows; the first primary level from there on is previewed.
    int32_t lastVisibleIndex() const { return _lastVisibleIndex; }
    void lastVisibleIndex(int32_t index);
    Milestone primaryReward() const { return _primaryReward; }
    bool hasNextPrimaryReward() const { return _hasNextPrimaryReward; }

    // Selecting a reward claims it if it can be claimed.
    Reward selectedReward() const { return _selectedReward; }
    void selectedReward(const Reward& reward);
    // Is it a hero whom the player has already? His references are given instead.
    bool isSelectedHeroOwned() const;

    // Scrolls to the primary level after the previewed one, or to the start when there is none.
    void ShowNextPrimaryReward();
    void ShowCurrentMilestone();

    void ShowQuests() const { _showQuests().Detach(); }
    bool isQuestsBadgeActive() const { return _isQuestsBadgeActive.value(); }
    bool isQuestsButtonHighlighted() const {
        return _navigator->IsElementHighlighted(UIElementIdFactory::LandingScreenButtonQuests());
    }

    const std::shared_ptr<BattlePassViewModel> battlePassViewModel;
    const std::shared_ptr<Mvvm::ICommand> claimAll, showPurchasePremium, showPurchaseLevels, showFinestReward;
    // The levels that the track scrolls to; -1 once it has moved elsewhere.
    int32_t scrollIndex = -1, scrollIndexInitial = -1;

private:
    Milestone FindPrimaryMilestone(int32_t from) const;
    Milestone FindMilestoneWith(Ref<InventoryRef> item) const;
    void ShowClaimed(const InventoryGiveReport& report) const {
        _showReward(_config->lidRewardsTitle, report).Detach();
    }
    void ShowFinestReward() const;

    std::shared_ptr<MetaNavigator> _navigator;
    std::shared_ptr<BattlePassModel> _model;
    ShowGenericReward _showReward;
    Ref<BattlePassFeatureConfigRef> _config;
    ShowQuestsWindow _showQuests;
    const Mvvm::ValueQuery<bool> _hasRewardsToClaim, _isQuestsBadgeActive;
    CancellationSource _lifetime;
    Milestone _primaryReward;
    Reward _selectedReward;
    int32_t _lastVisibleIndex = 0;
    bool _hasNextPrimaryReward = false;
};
DESCRIBED(BattlePassWindowViewModel)

} // namespace Kvd::BattlePass::Presentation
