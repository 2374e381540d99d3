#pragma once
#include "Core/Components/Cutscenes.h"
#include "Reference/TextIds.h"

namespace Engine {
class Sprite;
}

// What the tracks of a cutscene write while it plays, and the systems of the match read. Times are seconds of the
// timeline.
namespace Kvd::Features::Gameplay::Cutscenes::Timeline {

struct HideFpvBindingTarget final : EngineObject {
    bool requestFpvInvisibility = false;
};
DESCRIBED(HideFpvBindingTarget)

struct HudControlBindingTarget final : EngineObject {
    bool requestHudInvisibility = false;
    bool letterboxing = false, skippable = false, skipToClipEnd = false, resumeDelayedEventsOnSkip = false;
    double currentClipEndTime = 0;
};
DESCRIBED(HudControlBindingTarget)

struct TimeDilationBindingTarget final : EngineObject {
    std::optional<float> timeScale; // none requests no scaling
};
DESCRIBED(TimeDilationBindingTarget)

enum class SpeechBubbleDialogPosition : int32_t { Left, Right };
DESCRIBED(SpeechBubbleDialogPosition)

// One line of a conversation. A side that is the player shows his hero instead of its portrait and name.
struct SpeechLine {
    bool leftIsPlayer = false, rightIsPlayer = false;
    LocalizedStringId lidSpeakerName, lidSpeech;
    Handle<Sprite> leftPortrait, rightPortrait;
    SpeechBubbleDialogPosition speakerPosition = SpeechBubbleDialogPosition::Left;
};

struct SpeechBubbleBindingTarget final : EngineObject {
    SpeechLine line;
    bool showDialog = false;
    double skipTime = 0; // where the line ends
};
DESCRIBED(SpeechBubbleBindingTarget)

} // namespace Kvd::Features::Gameplay::Cutscenes::Timeline
