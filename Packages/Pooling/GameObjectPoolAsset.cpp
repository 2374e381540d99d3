#include "Pooling/GameObjectPoolAsset.h"

#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Scene/Instantiate.h"
#include "Types/Describe.h"

namespace Kvd::Pooling {

DESCRIBE(GameObjectPoolAsset)
DESCRIBE(DisableGameObjectPoolAsset, BASE(GameObjectPoolAsset))
DESCRIBE(StandardGameObjectPoolAsset, BASE(GameObjectPoolAsset))

static const AssetKind gameObjectPoolAssetKind(
    Tag<GameObjectPoolAsset>{}, [](const String* path) -> std::shared_ptr<void> {
        if (!path) return std::shared_ptr<GameObjectPoolAsset>(new DisableGameObjectPoolAsset);
        const AuthoredFile file = ReadContent(*path);
        return std::shared_ptr<GameObjectPoolAsset>(
            AuthoredReader(file).Read<std::unique_ptr<GameObjectPoolAsset>>(file.Root()));
    });

SceneObject& DisableGameObjectPoolAsset::GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) {
    SceneObject& instance = Instantiate(*prefab, parent);
    instance.activeSelf(true);
    return instance;
}

GameObjectPool& StandardGameObjectPoolAsset::GetImplementation() {
    if (!_implementation) _implementation = std::make_unique<GameObjectPool>();
    return *_implementation;
}

SceneObject& StandardGameObjectPoolAsset::GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) {
    return GetImplementation().GetInstance(prefab, parent);
}
SceneObject* StandardGameObjectPoolAsset::TryGetInstance(Handle<const SceneObject> prefab, SceneObject* parent) {
    return GetImplementation().TryGetInstance(prefab, parent);
}
Async<> StandardGameObjectPoolAsset::PreloadAsync(
    Handle<const SceneObject> prefab, int32_t count, CancellationToken token) {
    return GetImplementation().PreloadAsync(prefab, count, token);
}
Async<> StandardGameObjectPoolAsset::PreloadAsync(Handle<const PreloadingGroup> group, CancellationToken token) {
    return GetImplementation().PreloadAsync(group, token);
}

void StandardGameObjectPoolAsset::Release(SceneObject* instance) {
    if (!_implementation) throw InvalidOperationException("No instances from this pool were used");
    _implementation->Release(instance);
}
void StandardGameObjectPoolAsset::Clear() {
    if (_implementation) _implementation->Clear();
}
int32_t StandardGameObjectPoolAsset::GetInstancesCount(const SceneObject& prefab) const {
    return _implementation ? _implementation->GetInstancesCount(prefab) : 0;
}

} // namespace Kvd::Pooling
