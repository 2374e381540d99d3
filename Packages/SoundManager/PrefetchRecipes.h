#pragma once
#include "Audio/SoundRecipe.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::SoundManager {

// Prefetches all sounds whose recipes are of these kinds, except those that are loaded already.
void PrefetchRecipes(ISoundManager& sounds, std::initializer_list<SoundKind> kinds);

} // namespace Kvd::SoundManager
