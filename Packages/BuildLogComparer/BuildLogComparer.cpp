#include "BuildLogComparer/BuildLogComparer.h"

#include "Text/Format.h"
#include "Text/Parse.h"
#include "Types/List.h"
#include "Types/Numbers.h"

namespace BuildLogComparer::Core {

namespace {

constexpr std::string_view BuildPlayerPrefix = "[BuildPlayer]", BuildReportString = "Build Report";
constexpr std::string_view AssetsCaptionString =
    "Used Assets and files from the Resources folder, sorted by uncompressed size";
const std::string AssetsFinishString(79, '-');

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
        line = std::find_if(line, lines.end(), [text](const String& candidate) { return candidate.Contains(text); });
        if (line == lines.end()) throw FormatException("The log has no \"" + String(text) + "\".");
        return line;
    };
    find(BuildReportString);
    const String* const caption = find(AssetsCaptionString);
    const String* const end = find(AssetsFinishString);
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

String DescribeAssets(const Map<String, int64_t>& sizes) {
    std::vector<std::pair<int64_t, String>> assets;
    int64_t total = 0;
    for (const auto& [path, size] : sizes) {
        assets.emplace_back(-size, path);
        total += size;
    }
    std::ranges::sort(assets);
    List<String> lines{Format("{0} {1}", BuildPlayerPrefix, BuildReportString),
        Format("{0} {1}:", BuildPlayerPrefix, AssetsCaptionString)};
    for (const auto& [negativeSize, path] : assets)
        lines.Add(Format("{0} {1:f1} kb\t {2:f1}% {3}", BuildPlayerPrefix, -negativeSize / 1024.0,
            -100.0 * negativeSize / std::max<int64_t>(total, 1), path));
    lines.Add(Format("{0} {1}", BuildPlayerPrefix, AssetsFinishString));
    return String::Join("\n", lines) + "\n";
}

Result Compare(const String& olderLog, const String& newerLog) {
    const Sizes before = ParseLog(olderLog), after = ParseLog(newerLog);
    Result result{CalculateAdded(before, after), CalculateAdded(after, before), {}};
    for (const auto& [path, size] : before)
        if (const int64_t* newer = after.Find(path); newer && *newer != size) result.changed.Add(path, {size, *newer});
    return result;
}

} // namespace BuildLogComparer::Core
