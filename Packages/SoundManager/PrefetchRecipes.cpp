#include "SoundManager/PrefetchRecipes.h"

#include "Scene/BlockLibrary.h"

namespace Kvd::SoundManager {

void PrefetchRecipes(ISoundManager& sounds, std::initializer_list<SoundKind> kinds) {
    const BlockLibrary& library = BlockLibrary::Sounds();
    for (const String& id : library.Names("sound"))
        if (std::ranges::count(kinds, SoundRecipe(library.Get("sound", id)).kind) && !sounds.IsPrefetched(id))
            sounds.Prefetch(id);
}

} // namespace Kvd::SoundManager
