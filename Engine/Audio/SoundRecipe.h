#pragma once
#include "Scene/BlockLibrary.h"

namespace Engine {

// What a sound is for, which decides its mixer group and how it is played.
enum class SoundKind { World, Hero, Interface, Ambience, Music, Voice };

// A "sound" block of Content/Sounds, from which the build synthesizes clips. docs/sounds.md describes the text.
class SoundRecipe {
public:
    // Throws a FormatException with file and line.
    explicit SoundRecipe(const Block& block);

    const Block& block;
    const Statement heading;
    const Statement play; // its "play" line, or one without options
    const SoundKind kind;
    const int32_t variants;
    const std::vector<String> pieces; // of a playlist: the sounds that it plays in place of one of its own
    const bool loops;

    // Returns the asset path of a synthesized variant: "Recordings/Click", "Recordings/Click-2".
    String ClipPath(int32_t variant) const;
};

} // namespace Engine
