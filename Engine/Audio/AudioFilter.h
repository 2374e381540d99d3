#pragma once
#include "Scene/Component.h"

namespace Engine {

enum class AudioFilterKind : uint8_t { LowPass, HighPass };
DESCRIBED(AudioFilterKind)

// Filters the sound of all sources on the same object. Several filters apply in the order of the components.
class AudioFilter : public Component {
public:
    AudioFilterKind kind = AudioFilterKind::LowPass;
    float cutoff = 5000; // in hertz
    float resonance = 1; // gain at the cutoff frequency
};
DESCRIBED(AudioFilter)

} // namespace Engine
