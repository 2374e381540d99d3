#include "Audio/SoundRecipe.h"

#include "Text/Format.h"

namespace Engine {

namespace {

constexpr StatementForm SoundHeading[] = {{"sound", 2, 0, 0, "variants room loop peak tempo swing bar"}};
const SourceLine noPlayLine{"", 0, {"play"}}, noPieces{"", 0, {"pieces"}};
constexpr StatementForm PlayForm[] = {{"play", 0, 0, 0, "voices pitch range interval delay fade chance ducks doppler"}};

const SourceLine& FindLine(const Block& block, const SourceLine& fallback) {
    for (const SourceLine& line : block.lines)
        if (line.words[0] == fallback.words[0]) return line;
    return fallback;
}

std::vector<String> ReadPieces(const Block& block) {
    const std::vector<String>& words = FindLine(block, noPieces).words;
    return {words.begin() + 1, words.end()};
}

SoundKind ReadSoundKind(const Statement& heading) {
    constexpr std::string_view names[] = {"world", "hero", "ui", "ambience", "music", "voice"};
    const auto* found = std::ranges::find(names, heading.names[1].View());
    if (found == std::end(names)) heading.Fail("The kind of a sound is world, hero, ui, ambience, music or voice.");
    return SoundKind(found - names);
}

} // namespace

SoundRecipe::SoundRecipe(const Block& block)
    : block(block), heading(block.heading, SoundHeading), play(FindLine(block, noPlayLine), PlayForm),
      kind(ReadSoundKind(heading)), variants(std::clamp(heading.Number("variants", 1), 1.0f, 8.0f)),
      pieces(ReadPieces(block)), loops(heading.Has("loop") || !pieces.empty()) {}

String SoundRecipe::ClipPath(int32_t variant) const {
    return Format(variant == 0 ? "Recordings/{0}" : "Recordings/{0}-{1}", block.Name(), variant + 1);
}

} // namespace Engine
