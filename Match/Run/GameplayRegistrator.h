#pragma once
#include "DI/Container.h"
#include "Rules/Drops/GameplayDrop.h"

namespace Gameplay::GameplayRegistrator {

// Registers the services of one run, among them RegionGameplay and those of every GameplayScopeEntry.
//
// The caller opens the scope and gives it GameplayOptions, GameplayDrop, GameplayState (nullptr for a new run), and the
// services of the game around it: IReference, Ref<GameConfigRef>, ILocalization, IRootViewModel, IPersistentSettings,
// ISoundManager and IAssetProvider.
void RegisterGameplay(Jub::DI::IScopeConfiguration& scope);

// Makes the tracker of a run's drops, with a random generator of its own.
std::shared_ptr<GameplayDrop> CreateRunDrop(int64_t seed);

} // namespace Gameplay::GameplayRegistrator
