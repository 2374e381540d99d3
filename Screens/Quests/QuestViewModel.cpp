#include "Screens/Quests/QuestViewModel.h"

namespace Kvd::Quests::Presentation {

DESCRIBE(QuestViewModel, BASE(Mvvm::IVersioned) PROPERTIES(isInPending, isInProgress, isCompleted, isClaimed, isExpired,
                             isInProgressOrCompleted, isInProgressOrExpired, isClaimHighlighted, progressTargetValue,
                             progressCurrentValue, progressRatio, rewards, questRef, callToActionRef, claimWithRewards)
                             IMMUTABLE(questRef, callToActionRef, claimWithRewards) VOLATILE(isClaimHighlighted))

QuestViewModel::QuestViewModel(QuestId id, std::shared_ptr<QuestsModel> quests,
    InventoryRewardsViewModelFactory makeRewards, ICallToActionViewModelFactory makeAction,
    ShowGenericReward showReward, std::shared_ptr<MetaNavigator> navigator)
    : questId(id), questRef(quests->rules.GetQuestRef(id)),
      claimWithRewards(std::make_shared<Mvvm::AsyncCommand>([this](const auto&) { return ClaimWithRewards(); })),
      _quests(std::move(quests)), _showReward(std::move(showReward)), _navigator(std::move(navigator)),
      _rewards(
          [this, makeRewards = std::move(makeRewards), last = std::shared_ptr<InventoryRewardsViewModel>()]() mutable {
              const InventoryRewards now = _quests->rules.GetRewards(questId);
              if (!last || !std::ranges::equal(last->inventoryRewards.GetItems(), now.GetItems()))
                  last = makeRewards(now);
              return last;
          }, _quests),
      _callToAction([this] { return questRef->actionRef; }, std::move(makeAction), _quests) {}

Async<> QuestViewModel::ClaimWithRewards() const {
    co_await _showReward("LID_REWARDS", _quests->Claim(questId).report);
}

} // namespace Kvd::Quests::Presentation
