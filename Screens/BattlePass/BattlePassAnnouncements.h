#pragma once
#include "Mvvm/Command.h"
#include "Screens/BattlePass/BattlePassViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Dialogs/DialogViewModels.h"

// The windows that begin and end a season. The pass's record names the template of their content.
namespace Kvd::BattlePass::Presentation {

// Presents a new season.
class BattlePassIntroWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    BattlePassIntroWindowViewModel(
        BattlePassId id, const BattlePassViewModelFactory& makePass, ShowBattlePassWindow showWindow);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    bool closeRequested() const override { return RootDialog::closeRequested() || battlePassViewModel->isExpired(); }
    String prefabPath() const { return battlePassViewModel->battlePassRef->introWindowContentPrefabPath; }

    const std::shared_ptr<BattlePassViewModel> battlePassViewModel;
    // Gives way to the pass's window.
    const std::shared_ptr<Mvvm::ICommand> showBattlePass;
};
DESCRIBED(BattlePassIntroWindowViewModel)

struct ShowBattlePassIntroWindow : std::function<Async<>(BattlePassId id, CancellationToken token)> {
    using function::function;
};

class BattlePassExpiredWindowViewModel final : public Ibo::UI::RootDialog<> {
public:
    explicit BattlePassExpiredWindowViewModel(Ref<BattlePassRef> pass) : battlePassRef(pass) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    String prefabPath() const { return battlePassRef->outroWindowContentPrefabPath; }

    const Ref<BattlePassRef> battlePassRef;
};
DESCRIBED(BattlePassExpiredWindowViewModel)

struct ShowBattlePassExpiredWindow : std::function<Async<>(Ref<BattlePassRef> pass, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::BattlePass::Presentation
