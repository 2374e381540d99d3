#include "Rules/MetaScopeEntry.h"
#include "Screens/DailyBonus/DailyBonusButtonViewModel.h"
#include "Screens/DailyBonus/DailyBonusStatusTrackingService.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Features::DailyBonus::Presentation {

// What the feature shows.
static const MetaScopeEntry dailyBonusRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<DailyBonusDayViewModelFactory, DailyBonusDayViewModel>();
    scope.BindFactory<DailyBonusMilestoneViewModelFactory, DailyBonusMilestoneViewModel>();
    scope.Bind<DailyBonusButtonViewModel>();
    BindWindow<ShowDailyBonusWindow, DailyBonusWindowViewModel>(scope, Ibo::UI::Root::Background::Blurred);
    BindMetaService<DailyBonusStatusTrackingService>(scope);
});

} // namespace Kvd::Features::DailyBonus::Presentation
