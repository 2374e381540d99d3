#include "DailyBonus/DailyBonusButtonViewModel.h"
#include "DailyBonus/DailyBonusStatusTrackingService.h"
#include "Dialogs/BindWindow.h"
#include "Meta/MetaRegistration.h"

namespace Kvd::Features::DailyBonus::Presentation {

// What the feature shows.
static const MetaRegistration registration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<DailyBonusDayViewModelFactory, DailyBonusDayViewModel>();
    scope.BindFactory<DailyBonusMilestoneViewModelFactory, DailyBonusMilestoneViewModel>();
    scope.Bind<DailyBonusButtonViewModel>();
    BindWindow<ShowDailyBonusWindow, DailyBonusWindowViewModel>(scope, Ibo::UI::Root::Background::Blurred);
    BindMetaService<DailyBonusStatusTrackingService>(scope);
});

} // namespace Kvd::Features::DailyBonus::Presentation
