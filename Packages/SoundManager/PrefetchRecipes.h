#pragma once
#include "Audio/SoundRecipe.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::SoundManager {

// Returns the ids of all sounds whose recipes are of these kinds, except those that are loaded already.
List<String> FindMissingRecipes(ISoundManager& sounds, std::initializer_list<SoundKind> kinds);

// Prefetches them at once.
void PrefetchRecipes(ISoundManager& sounds, std::initializer_list<SoundKind> kinds);

} // namespace Kvd::SoundManager
