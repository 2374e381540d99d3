#pragma once
#include "Screens/BattlePass/BattlePassBoostLevelsWindowViewModel.h"
#include "Screens/Quests/QuestPoolGroupViewModel.h"

namespace Kvd::Quests::Presentation {

// The quests of one battle pass: its daily pool and its weekly pools. The lists of pools are built once.
class QuestScreenViewModel final : public Ibo::UI::RootDialog<> {
public:
    QuestScreenViewModel(BattlePassId id, const std::shared_ptr<QuestsModel>& quests,
        const QuestPoolViewModelFactory& makePool, const BattlePassViewModelFactory& makePass,
        const QuestPoolGroupViewModelFactory& makeGroup, ShowBattlePassBoostLevelsWindowViewModel boostLevelsWindow);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::windowsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || battlePassViewModel->isExpired(); }
    // Closes the screen, and a levels window that was opened from here.
    void SetClosed() override;

    void SelectPool(std::shared_ptr<QuestPoolViewModel> pool) { selectedPool = std::move(pool); }
    // Selects the group's first pool with a quest to claim, or else its primary pool, if it has one.
    void SelectPrimaryWeeklyPool(const QuestPoolGroupViewModel& group);
    void ShowBattlePassPurchaseLevels() const {
        _boostLevelsWindow(battlePassViewModel->battlePassId, _cts.Token()).Detach();
    }

    const std::shared_ptr<BattlePassViewModel> battlePassViewModel;
    // The pools that have a tab of their own, and the groups whose pools share one.
    List<std::shared_ptr<QuestPoolViewModel>> singlePools;
    List<std::shared_ptr<QuestPoolGroupViewModel>> poolGroups;
    std::shared_ptr<QuestPoolViewModel> selectedPool;

private:
    std::shared_ptr<QuestPoolViewModel> FindInitialPool() const;

    ShowBattlePassBoostLevelsWindowViewModel _boostLevelsWindow;
    CancellationSource _cts;
};
DESCRIBED(QuestScreenViewModel)

using QuestScreenViewModelFactory = ViewModelFactory<QuestScreenViewModel, BattlePassId>;

} // namespace Kvd::Quests::Presentation
