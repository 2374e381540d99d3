#pragma once
#include "Rules/Runs/GameResult.h"
#include "Tasks/Async.h"

namespace Gameplay {
struct GameplayState;
}

// The ways from a screen into a run. Each Start takes the price, and completes when the player is back in the meta
// game. It throws, and takes nothing, when the rules refuse the start or another run is going on. A saved run goes on
// free of charge.
namespace Kvd::Meta {

using SavedRun = std::shared_ptr<::Gameplay::GameplayState>;

// Returns a seed for a new run.
int64_t NewRunSeed();

struct ICommonGameplayStarter {
    virtual ~ICommonGameplayStarter() = default;
    // Starts a new run of a campaign region.
    virtual Async<> Start(Ref<RegionRef> region, int64_t randomSeed) = 0;
};

struct IChallengeGameplayStarter {
    virtual ~IChallengeGameplayStarter() = default;
    virtual Async<> Start(ChallengeId challengeId, int64_t randomSeed, SavedRun gameplayState = nullptr) = 0;
};

struct ITrialsGameplayStarter {
    virtual ~ITrialsGameplayStarter() = default;
    virtual Async<> Start(TrialsSectorId sectorId, int64_t randomSeed, SavedRun gameplayState = nullptr) = 0;
};

struct IHordeEventGameplayStarter {
    virtual ~IHordeEventGameplayStarter() = default;
    virtual Async<> Start(HordeEventDifficultyId difficultyId, int64_t randomSeed) = 0;
    // Returns whether a run of any kind is going on.
    virtual bool isStarted() const = 0;
};

// Opens the window of the event that a finished run belongs to, if any. The landing screen is loaded by then.
struct ShowEventWindowAfterRun : std::function<void(const GameResultForPlayerPayload& result)> {
    using function::function;
};

// Unloads what the meta game shows behind its screens, before a run loads.
struct PrepareMetaForGameplayDelegate : std::function<Async<>()> {
    using function::function;
};

// Would show a recorded run; always fails, as runs are not recorded.
struct ShowReplay : std::function<void(const String& raceId)> {
    using function::function;
};

} // namespace Kvd::Meta

using Kvd::Meta::IChallengeGameplayStarter;
using Kvd::Meta::ICommonGameplayStarter;
using Kvd::Meta::IHordeEventGameplayStarter;
using Kvd::Meta::ITrialsGameplayStarter;
using Kvd::Meta::NewRunSeed;
using Kvd::Meta::PrepareMetaForGameplayDelegate;
using Kvd::Meta::ShowEventWindowAfterRun;
