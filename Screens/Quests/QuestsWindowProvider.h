#pragma once
#include "Screens/Quests/QuestScreenViewModel.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::UI::Meta {

// Opens the quests of the active battle pass, in at most one window, which closes when the pass expires.
class QuestsWindowProvider final : public IDisposable, public std::enable_shared_from_this<QuestsWindowProvider> {
public:
    QuestsWindowProvider(Quests::Presentation::QuestScreenViewModelFactory questScreenFactory,
        std::shared_ptr<ITimeContext> timeContext, std::shared_ptr<BattlePassModel> battlePassModel,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> rootViewModel)
        : _questScreenFactory(std::move(questScreenFactory)), _timeContext(std::move(timeContext)),
          _battlePassModel(std::move(battlePassModel)), _rootViewModel(std::move(rootViewModel)) {}

    void Dispose() override { _cts.Cancel(); }

    // Completes when the window is gone. A failure is logged, not thrown.
    Async<> ShowQuestsWindow();

private:
    Async<> ShowUntilExpired(BattlePassId id) const;

    Quests::Presentation::QuestScreenViewModelFactory _questScreenFactory;
    std::shared_ptr<ITimeContext> _timeContext;
    std::shared_ptr<BattlePassModel> _battlePassModel;
    std::shared_ptr<Ibo::UI::Root::IRootViewModel> _rootViewModel;
    CancellationSource _cts;
    bool _isWindowAlreadyExists = false;
};

} // namespace Kvd::UI::Meta
