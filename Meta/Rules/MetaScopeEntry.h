#pragma once
#include "DI/ScopeEntry.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Meta {

// Registers a feature's view model factories, window functions and services in the meta scope. It is a static object in
// a source of the feature:
//
//     static const MetaScopeEntry dailyBonusRegistration([](Jub::DI::IScopeConfiguration& scope) {
//         scope.BindFactory<DailyBonusDayViewModelFactory, DailyBonusDayViewModel>();
//         BindWindow<ShowDailyBonusWindow, DailyBonusWindowViewModel>(scope);
//         BindMetaService<DailyBonusStatusTrackingService>(scope);
//     });
using MetaScopeEntry = Jub::DI::ScopeEntry<struct MetaScopeTag>;

// Shows the first screen of the meta game, and completes when that screen is ready for input.
struct StartMeta : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Meta

using Kvd::Meta::MetaScopeEntry;
