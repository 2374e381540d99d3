/*
 * Connects the pass screens to the rest of the game through static objects whose constructors do
 * the registering, so nothing calls this code by name. The scope callback binds the view model
 * factories, the functions that show windows and the tracking service; the other objects add the
 * premium item's view, the landing button and the page badge.
 */
#include "DI/BindDelegate.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/BattlePass/BattlePassSingleButtonViewModel.h"
#include "Screens/BattlePass/BattlePassStatusTrackingService.h"
#include "Screens/BattlePass/BattlePassWindowViewModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::BattlePass::Presentation {

static Async<> ShowPassWindow(
    OwnScope scope, BattlePassId id, CancellationToken token, Ref<InventoryRef> targetReward) {
    // Constructed by hand because the id and the target reward are known only at the time of the
    // call; the other arguments come from the scope.
    std::shared_ptr<BattlePassWindowViewModel> window(
        Jub::DI::Construct<BattlePassWindowViewModel>(*scope, id, targetReward));
    return ShowOnce(scope->Resolve<Ibo::UI::Root::IRootViewModel>(), std::move(window), false, std::move(token));
}

static const MetaScopeEntry battlePassRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindFactories<BattlePassViewModelFactory, BattlePassMilestoneViewModelFactory, BattlePassRewardViewModelFactory,
        BattlePassPremiumItemViewModelFactory, BattlePassLevelsBoostItemViewModelFactory,
        BattlePassBoostLevelsItemWrapperFactory, BattlePassBoostPremiumItemWrapperFactory>(scope);
    // Bound as a function, unlike the windows below, because ShowPassWindow also takes a target
    // reward and shows the window through ShowOnce.
    BindFunction<ShowBattlePassWindow>(scope, ShowPassWindow);
    BindWindow<ShowBattlePassBoostLevelsWindowViewModel, BattlePassBoostLevelsWindowViewModel>(scope);
    BindWindow<ShowBattlePassBoostPremiumWindowViewModel, BattlePassBoostPremiumWindowViewModel>(scope);
    BindWindow<ShowBattlePassIntroWindow, BattlePassIntroWindowViewModel>(scope);
    BindWindow<ShowBattlePassExpiredWindow, BattlePassExpiredWindowViewModel>(scope);
    BindMetaService<BattlePassStatusTrackingService>(scope);
});

static const Inventory::Presentation::ShowsItems<BattlePassPremiumRef, BattlePassPremiumRefViewModel> passPremiumItems;
static const ShowsOnLanding<BattlePassSingleButtonViewModel> battlePassButton(LandingPlace::Left, 5);
// Asks for the same isBadgeVisible as the landing button's badgeActive, so change both together.
static const PageBadge battlePassBadge(
    MainPages::Home, [](Jub::DI::IScope& scope) { return scope.Resolve<BattlePassUIModel>()->isBadgeVisible(); });

} // namespace Kvd::BattlePass::Presentation
