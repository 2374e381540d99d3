#include "BuildLogComparer/BuildLogComparer.h"

#include "Text/Parse.h"
#include "Types/List.h"
#include "Types/Numbers.h"

namespace BuildLogComparer::Core {

namespace {

constexpr std::string_view BuildPlayerPrefix = "[BuildPlayer]";

using Sizes = Map<String, int64_t>;

// The text behind the mark, or an error when it isn't there.
String Behind(const String& line, std::string_view mark) {
    const size_t at = line.View().find(mark);
    if (at == std::string_view::npos)
        throw FormatException("The line of an asset has no \"" + String(mark) + "\": " + line);
    return line.View().substr(at + mark.size());
}

// "[BuildPlayer] 1.5 mb<tab> 0.2% Assets/Hero.png"
void ParseLine(const String& line, Sizes& sizes) {
    const List<String> parts = Behind(line, BuildPlayerPrefix).Trim().Split("\t ", true);
    if (parts.Count() < 2) throw FormatException("This is no line of an asset: " + line);
    const List<String> size = parts[0].Split(" ");
    float kilobytes = Parse<float>(size[0]);
    if (size[1] == "mb") kilobytes *= 1024;
    const int64_t bytes = std::isfinite(kilobytes) ? ToIntegerLimited<int32_t>(kilobytes) * int64_t{1024} : 0;
    sizes.Add(Behind(parts[1], "% "), bytes);
}

Sizes ParseLog(const String& log) {
    const List<String> lines = log.Replace("\r", "\n").Split("\n", true);
    const String* line = lines.begin();
    auto find = [&](std::string_view text) {
        line = std::find_if(line, lines.end(), [text](const String& own) { return own.Contains(text); });
        if (line == lines.end()) throw FormatException("The log has no \"" + String(text) + "\".");
        return line;
    };
    find("Build Report");
    const String* const caption = find("Used Assets and files from the Resources folder, sorted by uncompressed size");
    const String* const end = find(std::string(79, '-'));
    Sizes sizes;
    for (const String* asset = caption + 1; asset < end; asset++) ParseLine(*asset, sizes);
    return sizes;
}

// What the one has and the other lacks.
Sizes CalculateAdded(const Sizes& before, const Sizes& after) {
    Sizes added;
    for (const auto& [path, size] : after)
        if (!before.Contains(path)) added.Add(path, size);
    return added;
}

} // namespace

Result Compare(const String& olderLog, const String& newerLog) {
    const Sizes before = ParseLog(olderLog), after = ParseLog(newerLog);
    Result result{CalculateAdded(before, after), CalculateAdded(after, before), {}};
    for (const auto& [path, size] : before)
        if (const int64_t* newer = after.Find(path); newer && *newer != size) result.changed.Add(path, {size, *newer});
    return result;
}

} // namespace BuildLogComparer::Core
