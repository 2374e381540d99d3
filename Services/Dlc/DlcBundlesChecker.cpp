#include "Dlc/DlcBundlesChecker.h"

#include "Downloads/Urls.h"
#include "Files/Digest.h"
#include "Files/Files.h"
#include "Json/JSONCodec.h"
#include "Scene/Application.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Features::DLC {

struct DlcBundlesCheckerInfo {
    String resourceMapInfoUri;
};
DESCRIBED(DlcBundlesCheckerInfo)
DESCRIBE(DlcBundlesCheckerInfo, FIELDS(resourceMapInfoUri))

struct DlcBundlesCheckerException : Exception {
    using Exception::Exception;
};
struct DlcBundlesCheckerStatisticException : Exception {
    using Exception::Exception;
};

constexpr const char* BrokenListKey = "DlcBundlesCheckerBrokenList";
constexpr const char* StateKey = "DlcBundlesCheckerStateResources";

// Returns the name of the local copy of a map's integrity file.
static String InfoFileName(const String& resourceMapUri) {
    return DownloadableFiles::FileNameOf(resourceMapUri) + "_info.json";
}

void DlcBundlesChecker::MarkBundlesDirty(const List<String>& files) {
    _preferences->SetText(BrokenListKey, JSON::JSONCodec().Encode(files));
    _preferences->Save();
}

Async<> DlcBundlesChecker::Check(String resourceMapUri, CancellationToken token) {
    try {
        co_await CheckFiles(resourceMapUri, token);
    } catch (const OperationCanceledException&) {
    } catch (const std::exception& error) {
        _crashlytics->LogException(std::make_exception_ptr(
            DlcBundlesCheckerException(String("DlcBundlesChecker: Something went wrong: ") + error.what())));
    }
}

Async<DlcBundlesChecker::Checksums> DlcBundlesChecker::LoadIntegrity(String resourceMapUri, CancellationToken token) {
    const String path = PathOf(InfoFileName(resourceMapUri));
    const DownloadableFiles::DownloadOptions options{.token = token};
    if (!Files::Exists(path)) co_await _downloadableFiles->DownloadToFile(resourceMapUri + "_info.txt", path, options);
    Checksums checksums;
    try {
        for (const auto& file : JSON::JSONCodec().Decode<List<AssetManager::DlcBundleFileInfo>>(Files::Read(path))) {
            DownloadableFiles::CheckPlainFileName(file.file_name);
            checksums.Add(file.file_name, file.crc32);
        }
    } catch (const Exception&) {
        Files::Remove(path); // the next check downloads it again
        throw;
    }
    co_return std::move(checksums);
}

// What is to be done is forgotten only after the files are deleted.
Async<> DlcBundlesChecker::CheckFiles(String resourceMapUri, CancellationToken token) {
    JSON::JSONCodec json;
    const String previousUri =
        json.Decode<DlcBundlesCheckerInfo>(_preferences->GetText(StateKey, "{}")).resourceMapInfoUri;
    const bool isOtherMap = !previousUri.IsNullOrEmpty() && previousUri != resourceMapUri;
    _fileToKeep = InfoFileName(isOtherMap ? previousUri : resourceMapUri);
    const Checksums current = co_await LoadIntegrity(resourceMapUri, token);
    Set<String> outdated;
    if (isOtherMap) {
        const Checksums previous = co_await LoadIntegrity(previousUri, token);
        for (const auto& [name, crc] : previous)
            if (const uint32_t* now = current.Find(name); now && *now != crc) outdated.Add(name);
    }
    const auto marked = json.Decode<List<String>>(_preferences->GetText(BrokenListKey, "[]"));
    for (const String& name : marked) {
        if (IsCorrupted(name, current)) outdated.Add(name);
        co_await Application::Get().NextFrame(token);
    }
    Remove(outdated);
    if (isOtherMap && InfoFileName(previousUri) != InfoFileName(resourceMapUri))
        Files::Remove(PathOf(InfoFileName(previousUri)));
    _preferences->Delete(BrokenListKey);
    _preferences->SetText(StateKey, json.Encode(DlcBundlesCheckerInfo{resourceMapUri}));
    _preferences->Save();
    _fileToKeep = InfoFileName(resourceMapUri);
}

bool DlcBundlesChecker::IsCorrupted(const String& name, const Checksums& checksums) const {
    const uint32_t* const expected = checksums.Find(name);
    if (!expected || !Files::Exists(PathOf(name))) return false;
    const uint32_t actual = Crc32(Files::Read(PathOf(name)));
    if (actual != *expected)
        _crashlytics->Breadcrumbs(
            Format("DlcBundlesChecker found corrupted file {0} local {1:X} amazon {2:X}", name, actual, *expected));
    return actual != *expected;
}

void DlcBundlesChecker::Remove(const Set<String>& names) const {
    if (names.IsEmpty()) return;
    for (const String& name : names) {
        if (Files::Exists(PathOf(name))) _crashlytics->Breadcrumbs("Corrupted: " + PathOf(name));
        Files::Remove(PathOf(name));
    }
    _crashlytics->LogException(std::make_exception_ptr(
        DlcBundlesCheckerStatisticException(Format("DlcBundlesChecker: Removed {0}", names.Count()))));
}

} // namespace Kvd::Features::DLC
