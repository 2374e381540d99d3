#pragma once
#include "Types/String.h"

namespace Features::Gameplay::LevelGenerator::Core {

// A level seed as letters: its 32 bits as an unsigned number in base 26, with the digits "a" to "z".
struct HumanReadableSeed {
    static constexpr uint32_t AlphabetSize = 26;
    static constexpr char FirstLetter = 'a';

    static String FromInt(int32_t seed) {
        std::string letters;
        auto rest = static_cast<uint32_t>(seed);
        do {
            letters.insert(letters.begin(), static_cast<char>(FirstLetter + rest % AlphabetSize));
            rest /= AlphabetSize;
        } while (rest > 0);
        return letters;
    }

    // Accepts any text; the sum wraps around.
    static int32_t ToInt(std::string_view text) {
        uint32_t seed = 0;
        for (const char letter : text) seed = seed * AlphabetSize + static_cast<uint32_t>(letter - FirstLetter);
        return static_cast<int32_t>(seed);
    }
};

} // namespace Features::Gameplay::LevelGenerator::Core
