#include "Models/Palette.h"

#include "Scene/Application.h"
#include "Text/Parse.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Palette)
static const AssetKind paletteKind{Tag<Palette>()};

namespace {

constexpr StatementForm PaletteHeading[] = {{"palette", 1, 0, 0, "default"}};
constexpr StatementForm PaletteForms[] = {{"colour", 2, 0, 0, "glow gloss"}, {"pattern", 5, 1, 1}};
constexpr std::string_view SharedPalette = "House";

std::optional<Vector3> ParseHexColor(std::string_view text) {
    const std::optional<Color> color = text.starts_with('#') ? TryParse<Color>(text) : std::nullopt;
    return color ? std::optional(Vector3{color->r, color->g, color->b}) : std::nullopt;
}

} // namespace

Palette::Palette(const String& name) {
    const BlockLibrary& library = BlockLibrary::Models();
    const auto read = [&](std::string_view palette) {
        for (const Block& block : library.FindAll("palette", palette)) Read(block);
    };
    for (const String& other : library.Names("palette"))
        if (std::ranges::any_of(library.FindAll("palette", other),
                [](const Block& block) { return Statement(block.heading, PaletteHeading).Has("default"); }))
            read(other);
    read(SharedPalette);
    if (name == SharedPalette) return;
    if (library.FindAll("palette", name).empty()) throw FormatException("There is no palette " + name + ".");
    read(name);
}

const Palette& Palette::Default() { return Application::Get().GetAssets().Get<Palette>(SharedPalette); }

void Palette::Read(const Block& block) {
    for (const SourceLine& source : block.lines) {
        const Statement line(source, PaletteForms);
        if (line.verb == "pattern") {
            if (line.numbers[0] <= 0) line.Fail("The size of a pattern must be above 0.");
            _paints.Set(line.names[0],
                {.color = {1, 1, 1}, .pattern = int32_t(_patterns.size()), .patternSize = line.numbers[0]});
            _patterns.push_back({line.names[1], {line.names[2], line.names[3], line.names[4]}});
            continue;
        }
        const std::optional<Vector3> color = ParseHexColor(line.names[1]);
        if (!color) line.Fail("A colour is written as #RRGGBB.");
        _paints.Set(line.names[0], {*color, line.Has("glow"), line.Number("gloss", 0)});
    }
}

std::optional<Paint> Palette::Find(std::string_view name) const {
    if (const Paint* paint = _paints.Find(name)) return *paint;
    const std::optional<Vector3> color = ParseHexColor(name);
    return color ? std::optional(Paint{*color}) : std::nullopt;
}

Vector3 Palette::ColorOf(std::string_view name) const { return Find(name).value_or(Paint{{0.3f, 0.35f, 0.55f}}).color; }

Texture& Palette::PatternTexture(int32_t index) const {
    constexpr float fullWeight = 204; // #CC, so that a pattern can also brighten its colours
    const Pattern& pattern = _patterns.at(index);
    if (pattern.texture) return *pattern.texture;

    const Texture& weights = Application::Get().GetAssets().Get<Texture>(pattern.picture);
    const Vector3 red = ColorOf(pattern.colors[0]), green = ColorOf(pattern.colors[1]),
                  blue = ColorOf(pattern.colors[2]);
    std::vector<uint8_t> pixels = weights.Pixels();
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const Vector3 mixed = (red * pixels[i] + green * pixels[i + 1] + blue * pixels[i + 2]) / fullWeight;
        std::ranges::copy(std::bit_cast<std::array<uint8_t, 4>>(Color32(Color{mixed.x, mixed.y, mixed.z})), &pixels[i]);
    }
    pattern.texture = std::make_unique<Texture>(pattern.picture, weights.width, weights.height);
    pattern.texture->repeats = pattern.texture->hasMipMaps = true;
    pattern.texture->Write(0, 0, weights.width, weights.height, pixels);
    return *pattern.texture;
}

} // namespace Engine
