/*
 * Watches the upgrade level of the bound window's item and spawns a short-lived effect when it
 * rises. Binding records the starting level, each update compares against the last one seen, and
 * unbinding cancels the effects still running.
 */
#include "Bindings/ViewBinder.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "Screens/Equipment/EquipmentInstanceDetailsWindow.h"

namespace Kvd::Features::Equipment::Presentation {

// Plays an effect each time the window's item has gained one or more levels.
class EquipmentInstanceDetailsWindowView final : public Component, public Mvvm::IBindableBase {
public:
    Handle<SceneObject> levelUpFxTemplate, levelUpFxParent;
    float levelUpFxLifetimeSeconds = 1;

    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext&) override {
        _window = viewModel.As<EquipmentInstanceDetailsWindow>();
        // A view model of another type leaves the view idle, with no update callback.
        if (!_window) return {};
        // Taken at binding, so that opening the window for an upgraded item plays nothing.
        _upgradeLevelIndex = _window->item->upgradeLevelIndex();
        return {[this] { OnUpdate(); }, Disposable([this] { OnUnbind(); })};
    }

private:
    void OnUpdate() {
        const int32_t index = _window->item->upgradeLevelIndex();
        // Stores the new level on each update, even after a drop. Going from 3 to 5 in one update
        // plays one effect, 5 to 2 plays none, and 2 to 3 plays again.
        if (std::exchange(_upgradeLevelIndex, index) < index) PlayEffect().Detach();
    }

    Async<> PlayEffect() {
        const Handle<SceneObject> effect = &Instantiate(*levelUpFxTemplate, levelUpFxParent.Get());
        // Destroys the effect however the coroutine ends, by timeout or cancellation. The handle
        // is tested because the scene may have removed the object already.
        const Disposable destroy([effect] {
            if (effect) effect->Destroy();
        });
        co_await Application::Get().DelayUnscaled(levelUpFxLifetimeSeconds, _effects.Token());
    }

    void OnUnbind() {
        _window = nullptr;
        // Puts a fresh source in place before cancelling the old one, so effects after a later
        // Bind do not start with a cancelled token.
        std::exchange(_effects, {}).Cancel();
    }

    std::shared_ptr<EquipmentInstanceDetailsWindow> _window;
    int32_t _upgradeLevelIndex = 0;
    CancellationSource _effects;
};
DESCRIBE(EquipmentInstanceDetailsWindowView,
    BASE(Component) FIELDS(levelUpFxTemplate, levelUpFxParent, levelUpFxLifetimeSeconds))

} // namespace Kvd::Features::Equipment::Presentation
