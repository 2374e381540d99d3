#include "Render/Texture.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Render/RawPictureSize.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Texture)
static const AssetKind textureKind{Tag<Texture>()};

namespace {

RawPicture LoadPicture(const String& path) {
    if (const String drawn = ContentFile(Texture::DrawnFolder + path + ".raw"); Files::Exists(drawn))
        return RawPicture::Load(drawn);
    const String jpeg = ContentFile(path + ".jpg");
    return RawPicture::Of(Picture::Load(Files::Exists(jpeg) ? jpeg : ContentFile(path + ".png")));
}

// Leaves the pixels out if they can be read fast when something shows them.
RawPicture LoadAtFirst(const String& path) {
    const String drawn = ContentFile(Texture::DrawnFolder + path + ".raw");
    if (!Files::Exists(drawn)) return LoadPicture(path);
    const auto [width, height] = ReadRawPictureSize(drawn);
    return {width, height, {}};
}

Picture CheckPattern() {
    Picture picture{8, 8, {}};
    for (int i = 0; i < 64; i++) {
        const bool isLight = (i / 16 + i / 2) % 2;
        picture.pixels.insert(picture.pixels.end(), {uint8_t(isLight ? 255 : 40), 0, uint8_t(isLight ? 255 : 40), 255});
    }
    return picture;
}

} // namespace

Texture::Texture(String name, int32_t width, int32_t height, TextureFormat format)
    : name(std::move(name)), width(width), height(height), format(format) {
    constexpr int32_t largest = 16384;
    if (width < 1 || width > largest) throw ArgumentOutOfRangeException("width");
    if (height < 1 || height > largest) throw ArgumentOutOfRangeException("height");
}

Texture::Texture(String name, RawPicture picture) : Texture(std::move(name), picture.width, picture.height) {
    _pixels = std::move(picture.pixels);
    _version++;
}

Texture::Texture(String name, const Picture& picture) : Texture(std::move(name), RawPicture::Of(picture)) {}

Texture::Texture(const String& path) : Texture(path, LoadAtFirst(path)) {
    hasMipMaps = true;
    _path = path;
}

Texture::Texture() : Texture("Missing", CheckPattern()) { isSmooth = false; }

void Texture::Write(int32_t x, int32_t y, int32_t partWidth, int32_t partHeight, std::span<const uint8_t> bytes) {
    const int32_t size = PixelSize();
    if (format > TextureFormat::Alpha) throw InvalidOperationException("Depth is drawn, not written.");
    if (x < 0 || y < 0 || partWidth < 0 || partHeight < 0 || partWidth > width - x || partHeight > height - y)
        throw ArgumentOutOfRangeException("part");
    const size_t row = size_t(partWidth) * size;
    if (bytes.size() != row * partHeight) throw ArgumentOutOfRangeException("bytes");

    Pixels();
    _path = "";
    _pixels.resize(size_t(width) * height * size);
    for (int32_t i = 0; i < partHeight; i++)
        std::copy_n(&bytes[i * row], row, &_pixels[(size_t(y + i) * width + x) * size]);
    _version++;
}

const std::vector<uint8_t>& Texture::Pixels() const {
    if (!_pixels.empty() || _path.IsNullOrEmpty()) return _pixels;
    Guard([&] { _pixels = LoadPicture(_path).pixels; });
    _pixels.resize(size_t(width) * height * PixelSize()); // the file may be gone by now, or another version
    return _pixels;
}

void Texture::FreePixels() {
    if (_path.IsNullOrEmpty()) return;
    IsOpaque(); // remembers its result, so that the pixels needn't be read again for it
    _pixels = std::vector<uint8_t>();
}

bool Texture::IsOpaque() const {
    if (_opacity && _opacity->first == _version) return _opacity->second;
    constexpr size_t block = 4096; // without an end in between, the compiler uses vector instructions
    bool isOpaque = format == TextureFormat::Color && !Pixels().empty();
    for (size_t start = 0; isOpaque && start < _pixels.size(); start += block) {
        uint8_t common = 255;
        for (size_t i = start, end = std::min(start + block, _pixels.size()); i < end; i += 4) common &= _pixels[i + 3];
        isOpaque = common == 255;
    }
    _opacity = {_version, isOpaque};
    return isOpaque;
}

Texture& Texture::White() {
    static Texture white("White", Picture{1, 1, {255, 255, 255, 255}});
    return white;
}

} // namespace Engine
