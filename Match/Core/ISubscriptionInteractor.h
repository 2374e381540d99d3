#pragma once
#include "Core/Contexts.h"
#include "Tasks/Async.h"

namespace Gameplay {

// The player's subscription, as a match sees it. A service of the run's scope.
struct ISubscriptionInteractor {
    enum class State : int32_t { Unavailable, NotActive, Active };

    virtual ~ISubscriptionInteractor() = default;

    virtual State GetSubscriptionState() const = 0;
    // Completes when the offer's window has closed.
    virtual Async<> ShowSubscriptionWindowAsync(Contexts& contexts) = 0;
};

// Returns Unavailable in a run without an interactor.
ISubscriptionInteractor::State GetSubscriptionState(SingletonContext& singleton);

} // namespace Gameplay
