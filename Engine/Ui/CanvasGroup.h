#pragma once
#include "Ui/CanvasElement.h"

namespace Engine {

// Settings for its object and all below it.
class CanvasGroup final : public CanvasElement {
public:
    // Opacity, from 0 to 1. What can't be seen still catches pointers.
    float alpha() const { return _alpha; }
    void alpha(float value);
    // Whether the controls below it accept input.
    bool interactable() const { return _isInteractable; }
    void interactable(bool value);
    // Whether the graphics below it catch pointers.
    bool blocksPointer = true;

private:
    void OnEnable() override;
    void OnDisable() override;
    void ShowControls(bool atOnce) const;

    float _alpha = 1;
    bool _isInteractable = true;
};
DESCRIBED(CanvasGroup)

} // namespace Engine
