#pragma once
#include "Core/RunData/GameplayOptions.h"
#include "Reference/Reference.h"
#include "Rules/Drops/GameplayDrop.h"

namespace Roomfall {

enum class GeneratorType : int32_t { Common, FromSeed, FromSnapshot };

// What a developer chooses for a run. It replaces all that the meta game would take from the player's state.
struct LaunchChoices {
    Ref<HeroRef> hero;
    Ref<WeaponRef> weapon; // none for the sidearm of a new player
    Ref<ProjectilePropertiesRef> grenade;
    Ref<RegionRef> region;
    Ref<MapRef> map; // with one, the run is that map again and again
    int32_t roomIndex = 0;
    Ref<BaseScenarioRef> scenario; // of the first room; none for a random one
    EnvironmentMode environment{};
    Ref<MutatorRef> mutator;
    Ref<HazardsGroupRef> hazards;
    Ref<HordeEventRef> hordeEvent;
    Ref<BotAssemblyRef> testBot;
    int32_t testBotCount = 0, testStaticBotCount = 0;
    GeneratorType generator{};
    String levelSeed = "", snapshot = "";
    bool usesDropCounters = true;
    // Seed of the run, or none for a random one. The same seed and the same input give the same run.
    std::optional<int32_t> seed;
};

// Draws maps and scenarios with the engine's random generator. Throws when hero or region is missing.
Gameplay::GameplayOptions GetGamePlayOptions(const LaunchChoices& choices, const IReference& reference);
// Returns the drop counters of the run's first room, all new.
DropCounters GetDropCounters(const Gameplay::GameplayOptions& options, const IReference& reference);

} // namespace Roomfall
