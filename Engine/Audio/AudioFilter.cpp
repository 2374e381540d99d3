#include "Audio/AudioFilter.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(AudioFilterKind, VALUES(LowPass, HighPass))
DESCRIBE(AudioFilter, BASE(Component) FIELDS(kind, cutoff, resonance))

} // namespace Engine
