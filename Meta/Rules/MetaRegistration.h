#pragma once
#include "DI/Container.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Registered.h"

namespace Kvd::Meta {

// Puts into the scope of the meta game what a feature shows there: factories of view models, functions that open its
// windows, services. It stands in a source of the feature, and nothing else needs to know them:
//
//     static const MetaRegistration dailyBonusRegistration([](Jub::DI::IScopeConfiguration& scope) {
//         scope.BindFactory<DailyBonusDayViewModelFactory, DailyBonusDayViewModel>();
//         BindWindow<ShowDailyBonusWindow, DailyBonusWindowViewModel>(scope);
//         BindMetaService<DailyBonusStatusTrackingService>(scope);
//     });
class MetaRegistration : public Registered<MetaRegistration> {
public:
    using Register = void (*)(Jub::DI::IScopeConfiguration& scope);

    explicit MetaRegistration(Register call, std::source_location place = std::source_location::current())
        : Registered(place), _call(call) {}

    // Runs the registrations of all features.
    static void RegisterAll(Jub::DI::IScopeConfiguration& scope) {
        for (const MetaRegistration* entry : All()) entry->_call(scope);
    }

private:
    Register _call;
};

// Shows the first screen between matches, and finishes when it can be used. That screen registers it.
struct StartMeta : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Meta

using Kvd::Meta::MetaRegistration;
