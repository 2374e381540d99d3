#pragma once
#include "Render/RawPicture.h"
#include "Types/Handle.h"

namespace Engine {

enum class TextureFormat : uint8_t {
    Color, // red, green, blue and opacity, a byte each
    Alpha, // one byte; shaders read it as white of this opacity
    Depth,
    ShadowMap, // depth that is compared as it is read
};

// A picture for shaders or, if no pixels are written to it, a target to draw on. Its first row is the lowest, as in all
// that is drawn.
class Texture final : public EngineObject {
public:
    Texture(String name, int32_t width, int32_t height, TextureFormat format = TextureFormat::Color);
    Texture(String name, const Picture& picture);
    // Loads a picture from the content folder: "Pictures/Door" is Pictures/Door.png or .jpg, or what the build has
    // drawn of Door.svg.
    explicit Texture(const String& path);
    // The fallback for a texture that can't be read: a loud check pattern.
    Texture();

    // Where the build puts what it makes of SVG files, below the content folder.
    static constexpr const char* DrawnFolder = "Drawn/";

    const String name;
    const int32_t width, height;
    const TextureFormat format;

    // Sampling: linear filtering, wrapping, and mipmaps.
    bool isSmooth = true, repeats = false, hasMipMaps = false;

    // Replaces a part; rows from the lowest, without gaps between them.
    void Write(int32_t x, int32_t y, int32_t partWidth, int32_t partHeight, std::span<const uint8_t> bytes);

    // The pixels as written last; empty while nothing was written. Pixels of a file that were freed are read again.
    const std::vector<uint8_t>& Pixels() const;
    // Frees the pixels if they can be read again, for a device that has made its own copy.
    void FreePixels();
    // Returns whether nothing can be seen through its pixels; false for a target that was drawn on.
    bool IsOpaque() const;
    // Increases with every change of the pixels.
    uint32_t Version() const { return _version; }
    // Increases whenever something draws on it.
    uint32_t drawings = 0;

    // One white pixel, for what has no picture.
    static Texture& White();

private:
    Texture(String name, RawPicture picture);

    int32_t PixelSize() const { return format == TextureFormat::Color ? 4 : 1; }

    mutable std::vector<uint8_t> _pixels;
    String _path; // of the file that still has the same pixels
    uint32_t _version = 0;
    mutable std::optional<std::pair<uint32_t, bool>> _opacity; // at this version
};

DESCRIBED(Texture)

} // namespace Engine
