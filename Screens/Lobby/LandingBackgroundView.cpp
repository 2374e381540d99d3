/*
 * Connects the screens' view model with the loaded 3D scene of the lobby. Binding looks up the
 * heroes view, the animator above it and the main camera in the scene, registers the camera, makes
 * the scene active and then binds the heroes and the animator's object to the same view model.
 * Each update of the binding turns the focus point of the current page into one animator trigger.
 * Disposing the binding takes the camera out of the pipeline again.
 */
#include "Animation/Animator.h"
#include "Render/Camera.h"
#include "Screens/Lobby/LandingHeroesView.h"
#include "Screens/Lobby/MetaSceneManager.h"

namespace Kvd::LandingScreen {

// Binds the lobby's scene to the background of the screens, and sends its camera to the active page.
class LandingBackgroundView final : public Component, public Mvvm::IBindableBase {
public:
    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& source, const Mvvm::BindingContext& context) override {
        const auto viewModel = source.As<LandingBackgroundViewModel>();
        // With another view model, or with the 3D background switched off, the binding is empty
        // and the scene is not touched.
        if (!viewModel || !viewModel->use3DBackground) return {};

        const Scene& scene = viewModel->sceneManager->GetScene();
        LandingHeroesView& heroes = FindHeroesView(scene);
        _animator = heroes.Object().GetComponentInParents<Animator>();
        const Handle<Camera> baseCamera = &FindMainCamera(scene);
        viewModel->pipelineCameraController.SetBaseCamera(*baseCamera);
        viewModel->sceneManager->SetSceneActive();

        Mvvm::BindingHandle handle([this, viewModel] { SetCameraActive(viewModel->backgroundFocusPoint()); },
            Disposable([viewModel, baseCamera] {
            // The handle is empty when the camera has gone with its scene, and then there is
            // nothing to remove.
            if (baseCamera) viewModel->pipelineCameraController.RemoveCamera(*baseCamera);
        }));
        handle.Add(heroes.Bind(viewModel, context));
        handle.Add(Mvvm::BindView(_animator->Object(), viewModel, context));
        return handle;
    }

private:
    static LandingHeroesView& FindHeroesView(const Scene& scene) {
        for (const auto& root : scene.Roots())
            if (const auto views = root->GetComponentsInChildren<LandingHeroesView>(); !views.empty()) return *views[0];
        throw InvalidOperationException("The scene " + scene.name + " has no LandingHeroesView.");
    }

    static Camera& FindMainCamera(const Scene& scene) {
        // Only the root objects themselves are looked at, so a tagged camera further down is not
        // found.
        for (const auto& root : scene.Roots())
            if (auto* camera = root->GetComponent<Camera>(); camera && root->tag == "MainCamera") return *camera;
        throw InvalidOperationException("The scene " + scene.name + " has no camera with the tag MainCamera.");
    }

    void SetCameraActive(BackgroundFocusPoint uiState) const {
        // In the order of the focus points.
        static const AnimatorName stateTriggers[] = {"Home", "Equipment", "Talents", "Shop", "CommandCenter", "Heroes"};
        // The cast also turns a negative value into a huge one, so this one test covers both ends
        // before the array is indexed.
        if (size_t(uiState) >= std::size(stateTriggers)) throw ArgumentOutOfRangeException("uiState");
        if (!_animator) return;
        // All triggers are cleared first, so that one still pending from an earlier page cannot
        // compete with the new one. Focus point 3, for example, leaves only "Shop" set.
        for (const AnimatorName& trigger : stateTriggers) _animator->Set(trigger, false);
        _animator->Set(stateTriggers[size_t(uiState)], true);
    }

    Handle<Animator> _animator;
};
DESCRIBE(LandingBackgroundView, BASE(Component))

} // namespace Kvd::LandingScreen
