#pragma once
#include "Scene/Component.h"

namespace Engine {

enum class AudioFilterKind : uint8_t { LowPass, HighPass };
DESCRIBED(AudioFilterKind)

// Changes all sounds of the same object's sources. Several work one after another, in the order of components.
class AudioFilter : public Component {
public:
    AudioFilterKind kind = AudioFilterKind::LowPass;
    float cutoff = 5000; // in hertz
    float resonance = 1; // how much it lifts the tones at the cutoff
};
DESCRIBED(AudioFilter)

} // namespace Engine
