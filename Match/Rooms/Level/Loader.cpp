#include "Rooms/Level/Loader.h"

#include "Text/Format.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

Async<const void*> Loader::LoadAsset(const Type* type, String path, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    const void* asset = _assetProvider->LoadAsset(*type, path);
    if (!asset) throw Exception(Format("Cannot load resource of type {0} from \"{1}\"", type->name, path));
    co_return asset;
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
