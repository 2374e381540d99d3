#include "AssetManager/BundleBuilder.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/AssetReader.h"
#include "Startup/StartOption.h"

namespace Roomfall {

static void WriteBundles(const String& folder) {
    using namespace Kvd::AssetManager;
    const AuthoredFile file = ReadContent("Bundles");
    const auto published =
        BuildBundles(AuthoredReader(file).Read<List<BundleDefinition>>(file.Root()), Folders::Current().content);
    for (const auto& [name, bytes] : published.files) Files::Write(Files::PathBelow(folder, name), bytes);
    printf("The resource map is %s\n", published.resourceMapFileName.CString());
}

static const StartOption bundlesOption("--bundles",
    {.valueName = "FOLDER", .help = "write the bundles for a content server instead", .tool = WriteBundles});

} // namespace Roomfall
