#pragma once
#include "Core/RunData/GameplayOptions.h"
#include "DI/OwnScope.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Meta {

// The one way from the meta game into a run of a region: takes the price and equips the player as his state says.
class CommonGameplayStarter final : public IDisposable {
public:
    using GameplayState = ::Gameplay::GameplayState;

    explicit CommonGameplayStarter(OwnScope scope) : _scope(scope) {}
    // Cancels the run.
    void Dispose() override { _lifetime.Cancel(); }

    // Finishes when the player is back on the landing screen. A saved run goes on free of charge.
    // Throws, and takes nothing, for a region that is too hard, a price that can't be paid, or during another run.
    Async<> Start(
        GameplayState::Part part, Ref<RegionRef> region, int64_t seed, std::shared_ptr<GameplayState> savedRun) const;

private:
    ::Gameplay::GameplayOptions CreateOptions(GameplayState::Part part, Ref<RegionRef> region, int64_t seed) const;

    const OwnScope _scope;
    CancellationSource _lifetime;
};

} // namespace Kvd::Meta
