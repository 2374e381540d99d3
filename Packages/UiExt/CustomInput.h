#pragma once
#include "Scene/Component.h"

// Sets how far the mouse's wheel scrolls in the user interface. Not used by the game.
class CustomInput : public Component {
public:
    float _mouseScrollMultiplier = 1;

protected:
    void Awake() override;
};
DESCRIBED(CustomInput)
