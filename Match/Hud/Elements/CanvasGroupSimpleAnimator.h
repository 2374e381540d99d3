#pragma once
#include "Scene/SceneObject.h"
#include "Streams/Subject.h"
#include "Types/Describe.h"
#include "Ui/CanvasGroup.h"

namespace Gameplay::HUD {

// Fades a CanvasGroup in and out on unscaled time. A highlighting element pulses while it is on.
class CanvasGroupSimpleAnimator final : public Component, public IUpdate {
public:
    // Fades to the state; does nothing when it is already this one.
    void isViewEnabled(bool isOn);
    // Takes the state at once, and cuts a running fade short.
    void ForceIsViewEnabled(bool isOn);
    // Returns none until a state has been set.
    std::optional<bool> TryGetIsViewEnabled() const { return _isViewEnabled; }
    CanvasGroup* GetCanvasGroup() const {
        return canvasGroup ? canvasGroup.Get() : Object().GetComponent<CanvasGroup>();
    }
    void SetAsHighlightingElement() { _isHighlighting = true; }

    const Subject<bool> onTransitionStart, onTransitionFinished;

    Handle<CanvasGroup> canvasGroup;          // none for the one on its own object
    float introTime = 0.5f, outroTime = 0.1f; // seconds
    float alphaOff = 0, alphaOn = 1;
    bool isControlsCanvasInteractability = false; // the group catches pointers only while fully on
    bool autoStart = false, onEnableRestoreState = false;
    List<Handle<Component>> behaviours; // enabled while it is on or fades

private:
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void StartTransition();
    void FinishTransition();

    std::optional<bool> _isViewEnabled, _stateAtDisable;
    bool _isChanging = false, _isHighlighting = false;
    float _pulseTime = 0;
};
DESCRIBED(CanvasGroupSimpleAnimator)

} // namespace Gameplay::HUD
