#include "BuildLogComparer/BuildLogComparer.h"
#include "Files/Files.h"
#include "Startup/StartOption.h"
#include "Text/Format.h"

namespace Roomfall {

static void CompareBuilds(const String& logs) {
    const List<String> paths = logs.Split(",");
    if (paths.Count() != 2) throw FormatException("--compare-builds needs two files: OLD,NEW");
    const auto read = [](const String& path) { return String(Files::Read(path)); };
    const auto result = BuildLogComparer::Core::Compare(read(paths[0]), read(paths[1]));
    const auto print = [](const String& line) { puts(line.CString()); };
    for (const auto& [path, size] : result.added) print(Format("added    {0} ({1} bytes)", path, size));
    for (const auto& [path, size] : result.removed) print(Format("removed  {0} ({1} bytes)", path, size));
    for (const auto& [path, sizes] : result.changed)
        print(Format("changed  {0} ({1} to {2} bytes)", path, sizes.first, sizes.second));
}

static const StartOption compareBuildsOption(
    "--compare-builds", {.valueName = "OLD,NEW",
                            .help = "compare the assets that two builds list in their files Assets.log instead",
                            .tool = CompareBuilds});

} // namespace Roomfall
