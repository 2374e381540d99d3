#include "Audio/SoundRecipe.h"

#include "Text/Format.h"

namespace Engine {

namespace {

constexpr StatementForm SoundHeading[] = {{"sound", 2, 0, 0, "variants room loop peak tempo swing"}};
constexpr StatementForm PlayForm[] = {{"play", 0, 0, 0, "voices pitch range interval delay fade chance ducks doppler"}};

const SourceLine& FindPlayLine(const Block& block) {
    static const SourceLine empty{"", 0, {"play"}};
    const auto found =
        std::ranges::find_if(block.lines, [](const SourceLine& line) { return line.words[0] == "play"; });
    return found == block.lines.end() ? empty : *found;
}

SoundKind ReadSoundKind(const Statement& heading) {
    constexpr std::string_view names[] = {"world", "hero", "ui", "ambience", "music", "voice"};
    const auto* found = std::ranges::find(names, heading.names[1].View());
    if (found == std::end(names)) heading.Fail("The kind of a sound is world, hero, ui, ambience, music or voice.");
    return SoundKind(found - names);
}

} // namespace

SoundRecipe::SoundRecipe(const Block& block)
    : block(block), heading(block.heading, SoundHeading), play(FindPlayLine(block), PlayForm),
      kind(ReadSoundKind(heading)), variants(std::clamp(heading.Number("variants", 1), 1.0f, 8.0f)),
      loops(heading.Has("loop")) {}

String SoundRecipe::ClipPath(int32_t variant) const {
    return Format(variant == 0 ? "Recordings/{0}" : "Recordings/{0}-{1}", block.Name(), variant + 1);
}

} // namespace Engine
