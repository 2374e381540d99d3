#include "SoundManager/PrefetchRecipes.h"

#include "Scene/BlockLibrary.h"

namespace Kvd::SoundManager {

List<String> FindMissingRecipes(ISoundManager& sounds, std::initializer_list<SoundKind> kinds) {
    List<String> missing;
    const BlockLibrary& library = BlockLibrary::Sounds();
    for (const String& id : library.Names("sound"))
        if (std::ranges::count(kinds, SoundRecipe(library.Get("sound", id)).kind) && !sounds.IsPrefetched(id))
            missing.Add(id);
    return missing;
}

void PrefetchRecipes(ISoundManager& sounds, std::initializer_list<SoundKind> kinds) {
    for (const String& id : FindMissingRecipes(sounds, kinds)) sounds.Prefetch(id);
}

} // namespace Kvd::SoundManager
