#pragma once
#include "Bindings/IAssetProvider.h"
#include "Mvvm/BindingContext.h"
#include "Records/Interface.h"
#include "Scene/Scene.h"
#include "SoundManager/ISoundManager.h"
#include "Types/Disposable.h"

namespace Kvd::LandingScreen {

using SoundManager::ISoundManager;

// Keeps at most one 3D lobby loaded, on top of the other scenes.
class MetaSceneManager final : public IDisposable {
public:
    MetaSceneManager(std::shared_ptr<Mvvm::BindingContext> views, std::shared_ptr<ISoundManager> sounds)
        : _assetProvider(views->Get<Mvvm::IAsyncAssetProvider>()), _soundManager(std::move(sounds)) {}

    void Dispose() override { UnloadMetaScene(); }

    // Bakes the light of the next lobby on workers. Otherwise a frame waits for it while the lobby is loaded.
    static Async<> BakeLight();
    // Throws without a variant, and while another lobby is loaded.
    Async<> LoadMetaSceneAsync(Ref<LandingScreenVariantRef> variant, CancellationToken token);
    // Does nothing when no lobby is loaded.
    void UnloadMetaScene();
    // The lobby's scene; throws when it is not loaded.
    Scene& GetScene() const;
    void SetSceneActive() const;

private:
    const std::shared_ptr<Mvvm::IAsyncAssetProvider> _assetProvider;
    const std::shared_ptr<ISoundManager> _soundManager;
    Ref<LandingScreenVariantRef> _loadedMetaScene;
    Handle<Scene> _scene;
};

} // namespace Kvd::LandingScreen
