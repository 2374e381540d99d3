#include "Core/GameplayRegistration.h"
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Core/Views/IFirstPersonView.h"
#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay {

// A first-person view without hands.
struct EyesView final : Component, IFirstPersonView {
    Vector3 viewPosition() const override { return Object().transform.position(); }
    void viewPosition(Vector3 value) override { Object().transform.position(value); }
    Quaternion viewRotation() const override { return Object().transform.rotation(); }
    void viewRotation(const Quaternion& value) override { Object().transform.rotation(value); }
    void viewPositionOffset(Vector3 value) override { camera->Object().transform.localPosition(value); }
    Handle<Camera> viewCamera() const override { return camera; }

    Handle<Camera> camera;
};
DESCRIBED(EyesView)
DESCRIBE(EyesView, BASE(Component) FIELDS(camera))

namespace {

// Reads the templates and assets of the content folder.
struct ContentAssetProvider final : Kvd::Gameplay::VFXs::IVfxAssetProvider {
    void* LoadAsset(const Type& type, const String& path) override {
        if (type != TypeOf<SceneObject>()) return Application::Get().GetAssets().Load(type, path);
        return const_cast<SceneObject*>(&Application::Get().GetTemplates().Get(path));
    }
};

const GameplayRegistration contentAssetsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<Kvd::Gameplay::VFXs::IVfxAssetProvider, ContentAssetProvider>();
    scope.Bind<Kvd::Features::DLC::Providers::IAssetProvider, ContentAssetProvider>();
});

} // namespace

} // namespace Gameplay
