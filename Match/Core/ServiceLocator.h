#pragma once
#include "Core/Forward.h"
#include "Core/RunData/EcsEvents.h"
#include "Core/RunData/GameConfig.h"
#include "Core/RunData/ICalculatedData.h"
#include "DI/Scope.h"
#include "Mathematics/RandomHelper.h"
#include "Records/GameplayConfig.h"
#include "Reference/Reference.h"
#include "Streams/CompositeDisposable.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Pooling {
class IAsyncGameObjectPool;
}
FORWARD(Gameplay, IGameplayWindowProvider)

namespace Gameplay::ECS::Components {

// The services that the systems of one room use: contexts.singleton.services().
struct ServiceLocatorComponent {
    // Returns any other service of the run's scope: settings, localization, the models of the meta game, or whatever a
    // GameplayScopeEntry has registered. Throws when there is none. Resolve once and keep the result.
    template<class T> std::shared_ptr<T> Resolve(std::string_view key = {}) const {
        return Jub::DI::Lock(scope)->Resolve<T>(key);
    }
    // Returns the service or nullptr. It also works in a test without a scope.
    template<class T> std::shared_ptr<T> TryResolve() const {
        const auto locked = scope.lock();
        return locked ? locked->TryResolve<T>() : nullptr;
    }

    Ref<GameplayCommonRef> gameplayCommonRef;
    std::shared_ptr<IReference> reference;
    std::shared_ptr<IRandomHelper> random;
    std::shared_ptr<ICalculatedData> calculatedData;
    GameConfig config;
    Ref<GameConfigRef> gameConfigRef;
    std::shared_ptr<Kvd::Pooling::IAsyncGameObjectPool> gameObjectPool; // outlives the room
    std::shared_ptr<IGameplayWindowProvider> windowProvider;
    std::weak_ptr<Jub::DI::IScope> scope;
    EcsEvents events;

    CancellationSource cts;          // cancelled when the room is unloaded; for the routines of systems
    CompositeDisposable disposables; // disposed when the room is unloaded
};

} // namespace Gameplay::ECS::Components
