#pragma once
#include "Text/Statement.h"

#include <random>

namespace Engine::Synthesis {

// The verbs of layers, with their options.
std::span<const StatementForm> LayerForms();

// What a note, a variant or a "put" line does to a layer.
struct Voicing {
    float pitch = 1;                 // multiplies its frequencies
    float stretch = 1;               // multiplies its decay
    std::optional<float> noteLength; // in seconds: how long a layer with "sustain" holds
};

// Returns one sounding of a layer: a wave that sweeps through its frequencies, filtered and shaped by its envelope.
std::vector<float> RenderLayer(const Statement& line, const Voicing& voicing, float rate, std::minstd_rand& random);

// Returns a number from 0 to 1 that is the same with every standard library.
inline float NextFraction(std::minstd_rand& random) { return random() / float(std::minstd_rand::max()); }

} // namespace Engine::Synthesis
