#pragma once
#include "AssetManager/ResourceMap.h"
#include "Assets/IDownloadableFilesFactory.h"
#include "Crashlytics/ICrashlytics.h"
#include "Files/Preferences.h"

namespace Kvd::Features::DLC {

// Deletes downloaded bundles that are damaged or outdated, so that they are downloaded again. It compares them with
// the integrity file that is published beside the resource map.
class DlcBundlesChecker final : public std::enable_shared_from_this<DlcBundlesChecker> {
public:
    DlcBundlesChecker(String bundlesPath, std::shared_ptr<Preferences> preferences,
        std::shared_ptr<Crashlytics::ICrashlytics> crashlytics,
        std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> files)
        : _bundlesPath(std::move(bundlesPath)), _preferences(std::move(preferences)),
          _crashlytics(std::move(crashlytics)), _downloadableFiles(std::move(files)) {}

    // Never fails: problems go to crash reporting, and the next start tries again.
    Async<> Check(String resourceMapUri, CancellationToken token);
    // The next check verifies these files.
    void MarkBundlesDirty(const List<String>& files);

    // The name of the integrity file beside the bundles that the next check needs. Empty before the first check.
    const String& fileToKeep() const { return _fileToKeep; }

private:
    using Checksums = Map<String, uint32_t>; // by file name

    Async<Checksums> LoadIntegrity(String resourceMapUri, CancellationToken token);
    Async<> CheckFiles(String resourceMapUri, CancellationToken token);
    bool IsCorrupted(const String& name, const Checksums& checksums) const;
    void Remove(const Set<String>& names) const;
    String PathOf(const String& name) const { return _bundlesPath + "/" + name; }

    String _bundlesPath, _fileToKeep;
    std::shared_ptr<Preferences> _preferences;
    std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _downloadableFiles;
};

} // namespace Kvd::Features::DLC
