#include "Files/Files.h"
#include "Files/Xml.h"
#include "Render/RawPicture.h"
#include "Text/Format.h"

#include <filesystem>
#include <fstream>

namespace {

constexpr int32_t SheetSize = 2048;
constexpr int32_t Gutter = 4; // pixels around each sprite, so that filtering does not reach its neighbours

struct PackedSprite {
    String path; // "Sprites/Brass"
    Picture picture;
    String border;                   // "left, bottom, right, top" in pixels
    int32_t sheet = 0, x = 0, y = 0; // of the upper left corner
};

// The attribute data-border of the drawing is one number, or "left bottom right top".
String ReadBorder(const String& drawing) {
    const String written = XmlElement::Parse(Files::Read(drawing)).Attribute("data-border");
    const List<String> sides = (written.IsNullOrEmpty() ? String("0") : written).Split(" ", true);
    if (sides.Count() == 1) return Format("{0}, {0}, {0}, {0}", sides[0]);
    if (sides.Count() != 4) throw FormatException(drawing + ": data-border has one number or four.");
    return String::Join(", ", sides);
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

// Packs the sprites into sheets, and writes for each a file that says where it lies.
void Pack(std::vector<PackedSprite> sprites, const String& output) {
    std::vector<Picture> sheets;
    for (const int32_t height : Arrange(sprites))
        sheets.push_back({SheetSize, height, std::vector<uint8_t>(size_t(SheetSize) * height * 4)});

    Files::Remove(output + "/Sprites");
    for (const PackedSprite& sprite : sprites) {
        Draw(sprite, sheets[sprite.sheet]);
        const String file = output + "/" + sprite.path + ".json";
        const int32_t bottom = sheets[sprite.sheet].height - sprite.y - sprite.picture.height;
        std::filesystem::create_directories(Files::FolderOf(file).View());
        std::ofstream stream(file.CString()); // Files::Write would wait for the disk hundreds of times
        stream.exceptions(std::ios::failbit | std::ios::badbit);
        stream << Format(
            R"({{ "texture": "Sheets/{0}", "rect": [{1}, {2}, {3}, {4}], "border": [{5}], "pixelsPerUnit": 200 }})",
            sprite.sheet, sprite.x, bottom, sprite.picture.width, sprite.picture.height, sprite.border)
                      .View();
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
            sprites.emplace_back(path, std::move(picture), ReadBorder(drawing));
        } else {
            RawPicture::Of(picture).Save(output + "/" + path + ".raw");
        }
    }
    Pack(std::move(sprites), output);
}

} // namespace

// Makes raw pictures of all drawings below Content. Those of Content/Sprites share a few sheets, and two of their
// pixels are one unit of a canvas.
int main(int count, char** arguments) {
    if (count != 4) {
        fputs("Usage: picture-compiler CONTENT PICTURES OUTPUT\n", stderr);
        return 2;
    }
    try {
        Compile(arguments[1], arguments[2], arguments[3]);
        return 0;
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
