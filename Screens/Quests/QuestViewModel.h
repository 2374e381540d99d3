#pragma once
#include "Mvvm/AsyncCommand.h"
#include "Mvvm/ValueQuery.h"
#include "Quests/QuestsModel.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/CallToAction/CallToActionViewModel.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Common/ViewModelLists.h"

namespace Kvd::Quests::Presentation {

// One quest with its progress, its rewards and the command that claims them.
class QuestViewModel final : public Mvvm::IVersioned {
public:
    QuestViewModel(QuestId id, std::shared_ptr<QuestsModel> quests, InventoryRewardsViewModelFactory makeRewards,
        ICallToActionViewModelFactory makeAction, ShowGenericReward showReward,
        std::shared_ptr<MetaNavigator> navigator);

    int32_t version() const override { return _quests->version(); }

    bool isInPending() const { return _quests->rules.IsInPending(questId); }
    bool isInProgress() const { return _quests->rules.IsInProgress(questId); }
    bool isCompleted() const { return _quests->rules.IsCompleted(questId); }
    bool isClaimed() const { return _quests->rules.IsClaimed(questId); }
    bool isExpired() const { return _quests->rules.IsExpired(questId); }
    bool isInProgressOrCompleted() const { return isInProgress() || isCompleted(); }
    bool isInProgressOrExpired() const { return isInProgress() || isExpired(); }
    QuestClaimErrorCode canClaim() const { return _quests->rules.CanClaim(questId); }
    bool isClaimHighlighted() const {
        return _navigator->IsElementHighlighted(UIElementIdFactory::QuestClaimButton(questId));
    }

    QuestProgress questProgress() const { return _quests->rules.GetQuestProgress(questId); }
    float progressTargetValue() const { return _quests->GetProgressTargetValue(questId); }
    float progressCurrentValue() const { return _quests->GetProgressCurrentValue(questId); }
    float progressRatio() const { return _quests->GetProgressRatio(questId); }

    std::optional<DateTime> questStartTime() const { return _quests->rules.GetQuestStartTime(questId); }
    std::optional<DateTime> questExpireTime() const { return _quests->rules.GetQuestExpireTime(questId); }
    std::optional<DateTime> questRemoveTime() const { return _quests->rules.GetQuestRemoveTime(questId); }

    // The rewards are formulas, so they can change with the player's progress.
    std::shared_ptr<InventoryRewardsViewModel> rewards() const { return _rewards.value(); }
    std::shared_ptr<ICallToActionViewModel> callToActionRef() const { return _callToAction.value(); }

    const QuestId questId;
    const Ref<QuestRef> questRef;
    // Stays busy until the reward window has closed.
    const std::shared_ptr<Mvvm::ICommand> claimWithRewards;

private:
    Async<> ClaimWithRewards() const;

    std::shared_ptr<QuestsModel> _quests;
    ShowGenericReward _showReward;
    std::shared_ptr<MetaNavigator> _navigator;
    const CachedChild<InventoryRewardsViewModel> _rewards;
    const CachedChild<ICallToActionViewModel> _callToAction;
};
DESCRIBED(QuestViewModel)

using QuestViewModelFactory = ViewModelFactory<QuestViewModel, QuestId>;

} // namespace Kvd::Quests::Presentation

using Kvd::Quests::Presentation::QuestViewModel;
