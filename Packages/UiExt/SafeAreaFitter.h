#pragma once
#include "Scene/Event.h"
#include "Ui/RectTransform.h"

namespace Kvd::UiExt {

// Anchors its rectangle to the part of the screen that no notch covers. Its parent has to fill the screen.
class SafeAreaFitter final : public Component {
private:
    void OnEnable() override;
    void OnDisable() override { _frames.Dispose(); }
    void UpdateRect();

    Disposable _frames;
};
DESCRIBED(SafeAreaFitter)

} // namespace Kvd::UiExt
