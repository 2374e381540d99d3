#include "Screens/Lobby/MetaSceneManager.h"

#include "Models/RoomLight.h"
#include "Records/GameConfig.h"
#include "Scene/Application.h"
#include "Scene/StartupHook.h"
#include "Screens/Lobby/LandingScreenView.h"
#include "Text/Format.h"

namespace Kvd::LandingScreen {

static const MetaScopeEntry metaSceneManagerRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<MetaSceneManager>(); });

// The processor's other cores have nothing else to do while the program starts.
static const StartupHook lobbyLight(StartupStage::Scenes, [] { MetaSceneManager::BakeLight().Detach(); });

Async<> MetaSceneManager::BakeLight() { return RoomLight::BakeAhead("HotelLobby"); }

Async<> MetaSceneManager::LoadMetaSceneAsync(Ref<LandingScreenVariantRef> variant, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    if (!variant) throw InvalidOperationException("No scene variants available");
    if (_loadedMetaScene)
        throw InvalidOperationException(Format("Meta scene already loaded (<{0}> with id '{1}', {2}: '{3}')",
            TypeOf(*_loadedMetaScene).name, _loadedMetaScene->id.id, "sceneName", _loadedMetaScene->sceneName));

    _scene = &Application::Get().LoadScene(variant->sceneName, SceneMode::Additive);
    _loadedMetaScene = variant;
    if (const auto views = Application::Get().FindComponents<LandingScreenView>(); !views.empty())
        co_await views[0]->SetupAsync(variant, _assetProvider, _soundManager, token);
}

void MetaSceneManager::UnloadMetaScene() {
    _loadedMetaScene = nullptr;
    if (const Handle<Scene> scene = std::exchange(_scene, {})) Application::Get().CloseScene(*scene);
}

Scene& MetaSceneManager::GetScene() const {
    if (_scene) return *_scene;
    throw InvalidOperationException(Format("Invalid meta scene returned from GetSceneByName(), name = \"{0}\"",
        _loadedMetaScene ? _loadedMetaScene->sceneName : ""));
}

void MetaSceneManager::SetSceneActive() const { Application::Get().SetActiveScene(GetScene()); }

} // namespace Kvd::LandingScreen
