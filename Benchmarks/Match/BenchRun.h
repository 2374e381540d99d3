#pragma once
#include "Benchmarks/Support/BenchGame.h"
#include "Core/Components/Singleton.h"
#include "Launcher/LaunchedRun.h"
#include "Launcher/LauncherLists.h"
#include "ReferenceFactory/IReferenceFactory.h"

namespace Bench {

// A run with the choices of --play, in the whole game but without drawing. It begins to load at once.
struct BenchRun : BenchGame {
    explicit BenchRun(const String& choices, bool hasUi = false) : BenchGame(hasUi) {
        reference = Kvd::Features::ReferenceFactory::GetOfflineReference();
        run.emplace(game->GetRootScope(), reference, Roomfall::ParseLaunchChoices(choices, *reference));
        outcome.emplace(run->Play());
    }

    // Returns the entity of the match that is being played, or none between two rooms.
    static SingletonEntity GetStartedMatch() {
        auto* current = Gameplay::EcsGameplay::Current();
        const SingletonEntity match = current ? current->contexts.singleton.uniqueEntity() : nullptr;
        return match && match.Has<MatchStarted>() ? match : nullptr;
    }

    std::shared_ptr<IReference> reference;
    std::optional<Roomfall::LaunchedRun> run;
    std::optional<Async<Gameplay::RegionGameplayOutcome>> outcome;
};

} // namespace Bench
