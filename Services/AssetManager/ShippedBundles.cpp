#include "AssetManager/ShippedBundles.h"

#include "Files/Files.h"
#include "Files/Zip.h"
#include "Tasks/Workers.h"
#include "Types/Describe.h"

namespace Kvd::AssetManager {

DESCRIBE(AssetPackInfo, FIELDS(name, bundles))
DESCRIBE(AssetBundlesDescriptor, FIELDS(bundlesInStreamingAssets, googleAssetPacks))

Async<> ApkReader::Extract(String apkPath, Map<String, String> destinations,
    std::shared_ptr<ExtractionProgress> progress, CancellationToken token) {
    if (progress) *progress = {destinations.Count(), 0};
    try {
        const auto read = [apkPath] { return ReadZip(Files::Read(apkPath), size_t{1} << 31); };
        Map<String, Bytes> entries = co_await Workers::Run(read);
        for (const auto& entry : destinations) {
            token.ThrowIfCancellationRequested();
            auto write = [path = entry.value, bytes = std::move(entries.Get(entry.key))] { Files::Write(path, bytes); };
            co_await Workers::Run(std::move(write));
            if (progress) progress->filesDecompressed++;
        }
    } catch (const Exception&) {
        throw Exception("Exception in ApkReader", std::current_exception());
    }
}

} // namespace Kvd::AssetManager
