#include "Hud/Elements/CanvasGroupSimpleAnimator.h"

#include "Scene/Application.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Gameplay::HUD {

DESCRIBE(CanvasGroupSimpleAnimator, BASE(Component) FIELDS(canvasGroup, introTime, outroTime, alphaOff, alphaOn,
                                        isControlsCanvasInteractability, autoStart, onEnableRestoreState, behaviours))

void CanvasGroupSimpleAnimator::isViewEnabled(bool isOn) {
    if (!IsActive()) _stateAtDisable = isOn; // what was set meanwhile counts when it is enabled
    if (std::exchange(_isViewEnabled, isOn) == isOn) return;
    StartTransition();
    if (!GetCanvasGroup()) FinishTransition();
}

void CanvasGroupSimpleAnimator::ForceIsViewEnabled(bool isOn) {
    if (std::exchange(_isViewEnabled, isOn) != isOn) StartTransition();
    if (_isChanging) FinishTransition();
}

void CanvasGroupSimpleAnimator::StartTransition() {
    _isChanging = true;
    for (const Handle<Component>& behaviour : behaviours) behaviour->enabled(true);
    if (CanvasGroup* group = GetCanvasGroup(); group && isControlsCanvasInteractability) group->blocksPointer = false;
    if (_isViewEnabled) onTransitionStart.OnNext(*_isViewEnabled);
}

void CanvasGroupSimpleAnimator::FinishTransition() {
    const bool isOn = *_isViewEnabled;
    _isChanging = false;
    for (const Handle<Component>& behaviour : behaviours)
        if (behaviour) behaviour->enabled(isOn);
    if (CanvasGroup* group = GetCanvasGroup()) {
        if (isControlsCanvasInteractability) group->blocksPointer = isOn;
        group->alpha(isOn ? alphaOn : alphaOff);
    }
    onTransitionFinished.OnNext(isOn);
}

void CanvasGroupSimpleAnimator::Update() {
    CanvasGroup* group = GetCanvasGroup();
    if (!group || !_isViewEnabled) return;
    const float delta = Application::Get().GetTime().unscaledDelta;
    if (_isChanging) {
        const bool isOn = *_isViewEnabled;
        const float duration = isOn ? introTime : outroTime;
        if (duration <= 0 || (isOn ? group->alpha() >= alphaOn : group->alpha() <= alphaOff)) return FinishTransition();
        const float step = std::clamp(delta, 0.02f, 0.05f) / duration;
        group->alpha(std::max(alphaOff, std::min(alphaOn, group->alpha() + (isOn ? step : -step))));
    } else if (*_isViewEnabled && _isHighlighting && introTime > 0) {
        const float wave = std::cos(std::numbers::pi_v<float> / (2 * introTime) * _pulseTime);
        group->alpha((alphaOn + alphaOff + std::abs(alphaOn - alphaOff) * wave) / 2);
        _pulseTime += delta;
    }
}

void CanvasGroupSimpleAnimator::OnEnable() {
    if (CanvasGroup* group = GetCanvasGroup()) group->alpha(alphaOff);
    if (autoStart) {
        _isViewEnabled = _isHighlighting = true;
    } else if (onEnableRestoreState && _stateAtDisable) {
        _isViewEnabled = _stateAtDisable;
    }
    StartTransition();
}

void CanvasGroupSimpleAnimator::OnDisable() {
    if (_isViewEnabled) _stateAtDisable = _isViewEnabled;
    _isViewEnabled = false;
    FinishTransition();
}

} // namespace Gameplay::HUD
