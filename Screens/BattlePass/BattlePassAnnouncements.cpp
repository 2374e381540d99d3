#include "Screens/BattlePass/BattlePassAnnouncements.h"

#include "Mvvm/Command.h"

namespace Kvd::BattlePass::Presentation {

DESCRIBE(BattlePassIntroWindowViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(prefabPath, battlePassViewModel, showBattlePass))
DESCRIBE(
    BattlePassExpiredWindowViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(prefabPath, battlePassRef))

BattlePassIntroWindowViewModel::BattlePassIntroWindowViewModel(
    BattlePassId id, const BattlePassViewModelFactory& makePass, ShowBattlePassWindow showWindow)
    : battlePassViewModel(makePass(id)),
      showBattlePass(std::make_shared<Mvvm::Command>([this, id, showWindow = std::move(showWindow)] {
          showWindow(id, {}, nullptr).Detach();
          Close();
      })) {}

} // namespace Kvd::BattlePass::Presentation
