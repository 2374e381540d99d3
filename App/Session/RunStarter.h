#pragma once
#include "Core/RunData/GameplayOptions.h"
#include "DI/OwnScope.h"
#include "Rules/PlayRules.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Meta {

// What the starters of all game modes share: equipping the player, and the order of saving, paying and starting.
class RunStarter : public IDisposable {
public:
    explicit RunStarter(OwnScope scope) : _scope(scope) {}
    // Cancels the run.
    void Dispose() override { _lifetime.Cancel(); }

protected:
    using Options = ::Gameplay::GameplayOptions;

    // What a game mode adds to its region.
    struct Mode {
        ::Gameplay::GameplayState::Part part;
        GameplayType type;
        Ref<ElementalDamageTagRef> element;
        List<Ref<MutatorRef>> mutators;
    };

    // Throws for a region that is locked by the player's gear score.
    Options CreateOptions(Ref<RegionRef> region, int64_t seed, const Mode& mode) const;
    // Runs `pay`, which sends the mode's start command, and plays the run. `spent` is reported to the analytics.
    Async<> Launch(Options options, SavedRun savedRun, const List<InventoryItemCountPair>& spent,
        const std::function<Async<>()>& pay) const;

    PlayRules& Rules() const { return *_scope->Resolve<PlayRules>(); }

    const OwnScope _scope;

private:
    CancellationSource _lifetime;
};

} // namespace Kvd::Meta
