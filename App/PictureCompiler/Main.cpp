#include "Files/Files.h"
#include "Files/Xml.h"
#include "Render/RawPicture.h"
#include "Text/Format.h"
#include "Text/Parse.h"

#include <filesystem>
#include <fstream>

namespace {

constexpr int32_t SheetSize = 2048;
constexpr int32_t Gutter = 8; // pixels around each sprite, so that filtering does not reach its neighbours
// From this size on, a sprite is a texture of its own, which is loaded when it is first shown.
constexpr int32_t LargeSize = 256;

struct PackedSprite {
    String path; // "Sprites/Brass"
    Picture picture;
    int32_t zoom;                    // pixels of the picture for one of its drawing
    String border;                   // "left, bottom, right, top" in pixels of the picture
    int32_t sheet = 0, x = 0, y = 0; // of the upper left corner
};

PackedSprite ReadSprite(const String& path, const String& drawing, Picture picture) {
    const XmlElement root = XmlElement::Parse(Files::Read(drawing));
    const int32_t zoom = picture.width / Parse<int32_t>(root.Attribute("width"));
    // One number, or "left bottom right top", in pixels of the drawing.
    const String written = root.Attribute("data-border");
    List<String> sides = (written.IsNullOrEmpty() ? String("0") : written).Split(" ", true);
    if (sides.Count() != 1 && sides.Count() != 4)
        throw FormatException(drawing + ": data-border has one number or four.");
    for (String& side : sides) side = ToText(zoom * Parse<int32_t>(side));
    const String border = sides.Count() == 4 ? String::Join(", ", sides) : Format("{0}, {0}, {0}, {0}", sides[0]);
    return {path, std::move(picture), zoom, border};
}

// Gives transparent pixels the colour of visible ones near them; otherwise filtering darkens the edges.
void SpreadColors(Picture& picture) {
    std::vector<bool> hasColor(picture.pixels.size() / 4);
    for (size_t i = 0; i < hasColor.size(); i++) hasColor[i] = picture.pixels[i * 4 + 3] > 0;
    const auto sweep = [&](int32_t first, int32_t step, int32_t count) {
        for (int32_t at = first + step; --count > 0; at += step) {
            if (hasColor[at] || !hasColor[at - step]) continue;
            memcpy(&picture.pixels[at * 4], &picture.pixels[(at - step) * 4], 3);
            hasColor[at] = true;
        }
    };
    const int32_t width = picture.width, height = picture.height;
    for (int32_t y = 0; y < height; y++) {
        sweep(y * width, 1, width);
        sweep(y * width + width - 1, -1, width);
    }
    for (int32_t x = 0; x < width; x++) {
        sweep(x, width, height);
        sweep((height - 1) * width + x, -width, height);
    }
}

// Places the sprites on shelves, the highest first. Returns the height that each sheet needs.
std::vector<int32_t> Arrange(std::vector<PackedSprite>& sprites) {
    std::ranges::stable_sort(sprites, std::greater(), [](const PackedSprite& sprite) { return sprite.picture.height; });
    std::vector<int32_t> heights{0};
    int32_t x = 0, y = 0;
    for (PackedSprite& sprite : sprites) {
        const int32_t width = sprite.picture.width + 2 * Gutter, height = sprite.picture.height + 2 * Gutter;
        if (std::max(width, height) > SheetSize)
            throw InvalidDataException(sprite.path + " is too large for a sprite.");
        if (x + width > SheetSize) x = 0, y = heights.back();
        if (y + height > SheetSize) heights.push_back(x = y = 0);
        sprite.sheet = heights.size() - 1;
        sprite.x = x + Gutter;
        sprite.y = y + Gutter;
        x += width;
        heights.back() = std::max(heights.back(), y + height);
    }
    return heights;
}

// The gutter repeats the outermost pixels.
void Draw(const PackedSprite& sprite, Picture& sheet) {
    const Picture& picture = sprite.picture;
    for (int32_t y = -Gutter; y < picture.height + Gutter; y++)
        for (int32_t x = -Gutter; x < picture.width + Gutter; x++) {
            const int32_t from =
                std::clamp(y, 0, picture.height - 1) * picture.width + std::clamp(x, 0, picture.width - 1);
            memcpy(&sheet.pixels[((sprite.y + y) * sheet.width + sprite.x + x) * 4], &picture.pixels[from * 4], 4);
        }
}

// Writes the file that says where a sprite lies.
void Describe(const PackedSprite& sprite, const String& texture, int32_t bottom, const String& output) {
    const String file = output + "/" + sprite.path + ".json";
    std::filesystem::create_directories(Files::FolderOf(file).View());
    std::ofstream stream(file.CString()); // Files::Write would wait for the disk hundreds of times
    stream.exceptions(std::ios::failbit | std::ios::badbit);
    stream << Format(R"({{ "texture": "{0}", "rect": [{1}, {2}, {3}, {4}], "border": [{5}], "pixelsPerUnit": {6} }})",
        texture, sprite.x, bottom, sprite.picture.width, sprite.picture.height, sprite.border, 200 * sprite.zoom)
                  .View();
}

// Packs the sprites into sheets.
void Pack(std::vector<PackedSprite> sprites, const String& output) {
    std::vector<Picture> sheets;
    for (const int32_t needed : Arrange(sprites)) {
        // A power of two like the large sprites: a software renderer compiles shaders anew for other sizes.
        const int32_t height = std::bit_ceil(uint32_t(needed));
        sheets.push_back({SheetSize, height, std::vector<uint8_t>(size_t(SheetSize) * height * 4)});
    }

    for (const PackedSprite& sprite : sprites) {
        Draw(sprite, sheets[sprite.sheet]);
        const int32_t bottom = sheets[sprite.sheet].height - sprite.y - sprite.picture.height;
        Describe(sprite, Format("Sheets/{0}", sprite.sheet), bottom, output);
    }
    for (int32_t i = 0; i < std::ssize(sheets); i++)
        RawPicture::Of(sheets[i]).Save(Format("{0}/Sheets/{1}.raw", output, i));
}

void Compile(const String& content, const String& pictures, const String& output) {
    std::vector<PackedSprite> sprites;
    for (const String& drawing : Files::Below(content)) {
        if (!drawing.EndsWith(".svg")) continue;
        const String path = drawing.Substring(content.Length() + 1, drawing.Length() - content.Length() - 5);
        Picture picture = Picture::Load(pictures + "/" + path + ".png");
        if (path.StartsWith("Sprites/")) {
            SpreadColors(picture);
            PackedSprite sprite = ReadSprite(path, drawing, std::move(picture));
            if (std::min(sprite.picture.width, sprite.picture.height) < LargeSize) {
                sprites.push_back(std::move(sprite));
                continue;
            }
            Describe(sprite, path, 0, output);
            picture = std::move(sprite.picture);
        }
        RawPicture::Of(std::move(picture)).Save(output + "/" + path + ".raw");
    }
    Pack(std::move(sprites), output);
}

} // namespace

// Makes raw pictures of all drawings below Content. The small ones of Content/Sprites share a sheet, and two pixels of
// their drawings are one unit of a canvas.
int main(int count, char** arguments) {
    if (count != 4) {
        fputs("Usage: picture-compiler CONTENT PICTURES OUTPUT\n", stderr);
        return 2;
    }
    try {
        // A game that runs meanwhile finds the old ones until all are there.
        const String output = arguments[3], fresh = output + ".new";
        Files::Remove(fresh);
        Compile(arguments[1], arguments[2], fresh);
        Files::Remove(output);
        std::filesystem::rename(fresh.View(), output.View());
        return 0;
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
