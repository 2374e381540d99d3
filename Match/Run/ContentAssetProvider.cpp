#include "Assets/IAssetProvider.h"
#include "Core/GameplayRegistration.h"
#include "Scene/Application.h"

namespace Gameplay {

namespace {

// Reads the templates and assets of the content folder.
struct ContentAssetProvider final : Kvd::Features::DLC::Providers::IAssetProvider {
    void* LoadAsset(const Type& type, const String& path) override {
        if (type != TypeOf<SceneObject>()) return Application::Get().GetAssets().Load(type, path);
        return const_cast<SceneObject*>(&Application::Get().GetTemplates().Get(path));
    }
};

const GameplayRegistration contentAssetsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<Kvd::Features::DLC::Providers::IAssetProvider, ContentAssetProvider>();
});

} // namespace

} // namespace Gameplay
