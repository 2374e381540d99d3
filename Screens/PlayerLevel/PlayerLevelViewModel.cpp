#include "Screens/PlayerLevel/PlayerLevelViewModel.h"

namespace Kvd::Features::PlayerLevel::Presentation {

DESCRIBE(PlayerLevelViewModel, BASE(Mvvm::IVersioned) PROPERTIES(level, maxLevel, claimedLevel, progress,
                                   unclaimedLevelsReward) ACTIONS(OnShowPlayerProfileButton))
DESCRIBE(PlayerExpViewModel, BASE(IInventoryItemViewModel) PROPERTIES(playerExpRef) IMMUTABLE(playerExpRef))

static const Inventory::Presentation::ShowsItems<PlayerExpRef, PlayerExpViewModel> playerExpItems;
static const MetaScopeEntry playerLevelRegistration(BindFactories<PlayerLevelViewModelFactory>);

} // namespace Kvd::Features::PlayerLevel::Presentation
