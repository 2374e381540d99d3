#include "Core/ISubscriptionInteractor.h"

#include "Core/ServiceLocator.h"

namespace Gameplay {

ISubscriptionInteractor::State GetSubscriptionState(SingletonContext& singleton) {
    const auto interactor = singleton.services().TryResolve<ISubscriptionInteractor>();
    return interactor ? interactor->GetSubscriptionState() : ISubscriptionInteractor::State::Unavailable;
}

} // namespace Gameplay
