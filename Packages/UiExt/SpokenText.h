#pragma once
#include "Scene/Event.h"
#include "UiExt/TypeTextAnimation.h"

namespace Kvd::UiExt {

// Types the text of its object out at the pace of speech, and starts over with each new text.
class SpokenText final : public Component, public ILateUpdate {
public:
    float charactersPerSecond = 60;
    Event<> wentOn;

    // Shows the rest of the text at once; when all of it is shown already, it raises `wentOn`.
    void GoOn();

private:
    void OnEnable() override { _shown = nullptr; }
    void LateUpdate() override;

    String _shown; // the text that is being said
};
DESCRIBED(SpokenText)

} // namespace Kvd::UiExt
