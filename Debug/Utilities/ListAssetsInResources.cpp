#include "Utilities/ListAssetsInResources.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Startup/StartOption.h"
#include "Text/Format.h"

namespace Roomfall::ListAssetsInResources {

namespace {

// Returns the sorted component types of a template, or the extension of any other file.
List<String> DescribeAsset(const String& file) {
    const int32_t dot = file.LastIndexOf(".");
    const String path = file.Substring(0, std::max(dot, 0)), extension = file.Substring(dot + 1);
    if (extension != "json") return {extension};
    const AuthoredFile content = ReadContent(path);
    const auto has = [&](const char* member) { return content.Root().Find(member) != nullptr; };
    if (!has("components") && !has("children") && !has("template")) return {extension};
    List<String> types;
    try {
        for (const auto& component : Application::Get().GetTemplates().Get(path).Components())
            types.Add(TypeOf(*component).name);
    } catch (const Exception& error) {
        return {Format("not a template by itself: {0}", error.what())};
    }
    std::ranges::sort(types, {}, &String::View);
    return types;
}

void ListAssets(const String& folder) { printf("%s\n", ProcessResourcesPath(folder).CString()); }

const StartOption listAssetsOption("--list-assets",
    {.valueName = "FOLDER", .help = "list a folder of the content in a file instead", .tool = ListAssets});

} // namespace

String ProcessResourcesPath(const String& path) {
    const List<String> files = Files::Below(Files::PathBelow(Folders::Current().content, path));
    List<String> lines{
        Format("Loading all resources from path = \"{0}\"...", path), Format("{0} assets found", files.Count())};
    for (const String& line : lines) LOG_AS(AppLogger, Info, "{0}", line);
    lines.Add("");
    for (const String& found : files) {
        const String file = found.Substring(Folders::Current().content.Length() + 1);
        lines.Add(file);
        for (const String& type : DescribeAsset(file)) lines.Add("    " + type);
    }
    const String output = Folders::Current().data + "/assets_in_resources.txt";
    Files::Write(output, String::Join("\n", lines) + "\n");
    LOG_AS(AppLogger, Info, "Assets list was saved to {0}", output);
    return output;
}

} // namespace Roomfall::ListAssetsInResources
