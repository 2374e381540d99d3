#pragma once
#include "Audio/AudioClip.h"
#include "Audio/SoundRecipe.h"

namespace Engine::Synthesis {

// Returns one variant of a recipe; the same text always gives the same samples. The library has the instruments and
// the sounds that it puts. Throws a FormatException with file and line. Workers may call it.
AudioSamples Synthesize(const BlockLibrary& library, const SoundRecipe& recipe, int32_t variant);

} // namespace Engine::Synthesis
