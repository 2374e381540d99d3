#pragma once
#include "Bindings/ViewBinder.h"
#include "Hud/Tutorial/HudController.h"
#include "Streams/ReactiveCommand.h"

namespace Kvd::Ibo::UI::Game {

struct ITutorialMessageViewModel {
    virtual ~ITutorialMessageViewModel() = default;

    virtual const String& prefabName() const = 0;
    virtual float tapToContinueBaseDelay() const = 0; // in seconds
};
DESCRIBED(ITutorialMessageViewModel)

// Not used by the game.
struct TutorialMessageViewModelFactory : std::function<std::shared_ptr<ITutorialMessageViewModel>(String prefabName)> {
    using function::function;
};

// A message in a match, which reports the player's tap to the HUD. Not used by the game.
class TutorialMessageViewModel final : public ITutorialMessageViewModel {
public:
    TutorialMessageViewModel(String prefabName, const IHudCallbacks& callbacks, float tapToContinueBaseDelay);

    const String& prefabName() const override { return _prefabName; }
    float tapToContinueBaseDelay() const override { return _tapToContinueBaseDelay; }
    bool alwaysOn() const { return true; }

    const ReactiveCommand<> onTapToContinue;

private:
    const String _prefabName;
    const float _tapToContinueBaseDelay;
    const Disposable _forwarding;
};
DESCRIBED(TutorialMessageViewModel)

// Shows the tap-to-continue element after a delay, if its template has it switched on. Not used by the game.
class TutorialMessageView final : public Component, public Mvvm::IBindable<ITutorialMessageViewModel> {
public:
    Handle<SceneObject> tapToContinueParent;
    float tapToContinueDelayOffset = 0; // seconds, added to the delay of the view model

    Mvvm::BindingHandle Bind(
        std::shared_ptr<ITutorialMessageViewModel> viewModel, const Mvvm::BindingContext& context) override;

private:
    void Awake() override { _isTapEnabled = tapToContinueParent && tapToContinueParent->activeSelf(); }

    bool _isTapEnabled = false;
};
DESCRIBED(TutorialMessageView)

} // namespace Kvd::Ibo::UI::Game
