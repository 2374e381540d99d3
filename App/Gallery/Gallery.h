#pragma once
#include "Animation/Animator.h"
#include "Ui/Label.h"

namespace Roomfall {

// What the controls of the gallery do.
class Gallery final : public Component {
public:
    Handle<Label> volume;
    Handle<Graphic> lamplight;
    Handle<Animator> dialog;

    // From 0 to 1.
    void ShowVolume(float part);
    void SwitchLamp(bool isOn);
    void OpenDialog();
    void CloseDialog();
};
DESCRIBED(Gallery)

} // namespace Roomfall
