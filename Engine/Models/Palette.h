#pragma once
#include "Render/Texture.h"
#include "Scene/BlockLibrary.h"
#include "Types/Color.h"

namespace Engine {

// How a surface looks.
struct Paint {
    Vector3 color; // red, green and blue from 0 to 1
    bool glows = false;
    float gloss = 0;
    int32_t pattern = -1;  // index into its palette's patterns
    float patternSize = 1; // in metres
};

// The colours that models name. A palette has its own, then those of "House", then those of the palette marked
// "default". Blocks of one name add up, so that any file can add colours. Workers may call Find.
class Palette final : public EngineObject {
public:
    // The asset path is the name of a "palette" block; "House" is the default palette.
    explicit Palette(const String& name);
    // Stands in for one that can't be read: it has no colours.
    Palette() = default;

    static const Palette& Default();

    // Returns the paint of a name or of "#RRGGBB".
    std::optional<Paint> Find(std::string_view name) const;
    // Returns a neutral blue for a name that the palette lacks.
    Vector3 ColorOf(std::string_view name) const;

    // Returns the picture of a pattern in this palette's colours, made on first use.
    Texture& PatternTexture(int32_t pattern) const;

private:
    struct Pattern {
        String picture; // its red, green and blue channels weigh the three colours
        std::array<String, 3> colors;
        mutable std::unique_ptr<Texture> texture;
    };

    void Read(const Block& block);

    Map<String, Paint> _paints;
    std::vector<Pattern> _patterns;
};
DESCRIBED(Palette)

} // namespace Engine
