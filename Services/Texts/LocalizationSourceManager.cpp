#include "Texts/LocalizationSourceManager.h"

#include "Diagnostics/Log.h"
#include "Downloads/CachedFile.h"
#include "Downloads/Urls.h"
#include "Files/Digest.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Files/Zip.h"

namespace Kvd::Localization {

using namespace DownloadableFiles;
using Failure = LoadBinaryLocalizationException::Type;

namespace {

constexpr const char* MapFile = "LocaleMap.bytes";

// The most bytes of an archive of texts, and of the compressed sets in it.
constexpr size_t LargestArchive = 16 << 20;

String UnpackedFolder() { return Folders::Current().data + "/binary_localization"; }
String ArchivePath(const String& url) { return Folders::Current().cache + "/" + Md5::Of(url) + "_" + FileNameOf(url); }

// Without these the player could not even be told of an error.
constexpr const char* NeededTexts[] = {"LID_FATAL_ERROR_HEADER", "LID_FATAL_ERROR_BODY", "LID_OK"};

// Throws unless every name and every set of texts in it can be used.
Map<String, Bytes> ReadArchive(const String& path) {
    Map<String, Bytes> files = ReadZip(Files::Read(path, LargestArchive), LargestArchive);
    if (!files.Contains(MapFile)) throw InvalidDataException("The archive of texts has no locale map.");
    for (const auto& [name, bytes] : files) (void)Files::PathBelow("texts", name);
    const LocaleMap map = BinarySerializer::LoadLocaleMap(files.Get(MapFile));
    for (const LocaleFilePair& locale : map.localeMap) {
        const LocalizationData texts = BinarySerializer::LoadLocalizationData(
            files.Get(locale.file.EndsWith(".bytes") ? locale.file : locale.file + ".bytes"));
        for (const char* needed : NeededTexts)
            if (std::ranges::find(texts.entries, needed, &LocalizationEntry::id) == texts.entries.end())
                throw InvalidDataException("The archive of texts lacks " + String(needed) + ".");
    }
    return files;
}

// The folder appears whole or not at all, and remembers which archive it came from.
std::shared_ptr<LocalizationSource> Unpack(const String& archive) {
    const String folder = UnpackedFolder(), aside = folder + ".new";
    const String stamp = "/from_" + Md5::Of(Files::Read(archive, LargestArchive));
    if (!Files::Exists(folder + stamp) || !Files::Exists(folder + "/" + MapFile)) {
        Files::Remove(aside);
        for (const auto& [name, bytes] : ReadArchive(archive))
            if (!name.EndsWith("/")) Files::Write(Files::PathBelow(aside, name), bytes);
        Files::Write(aside + stamp, "");
        Files::Remove(folder);
        Files::Move(aside, folder);
    }
    return std::make_shared<FileSystemLocalizationSource>(folder + "/" + MapFile);
}

Async<> Done() { co_return; }

} // namespace

Async<> LocalizationSourceManager::UpdateSource(const Map<String, String>& abTesting, CancellationToken token) {
    const String *type = abTesting.Find(LocalizationTypeKey), *url = abTesting.Find(BinaryLocalizationKey);
    const bool isBinary = type && (type->ToLower() == "binary" || *type == "1");
    if (!isBinary || _mode == StartupContentMode::Offline) return Done();
    return _mode == StartupContentMode::Cached ? UseCached(url ? *url : "", token) : UseOnline(url ? *url : "", token);
}

void LocalizationSourceManager::SetSource(std::shared_ptr<LocalizationSource> source) {
    if (source != _localization->source())
        _localization->SetSourceAndLocale(_localization->locale(), std::move(source));
}

void LocalizationSourceManager::UseArchive(const String& path) {
    try {
        SetSource(Unpack(path));
    } catch (...) { // the next start fetches and unpacks it anew
        ForgetETag(path);
        Files::Remove(UnpackedFolder());
        throw;
    }
}

Async<> LocalizationSourceManager::UseCached(String url, CancellationToken token) {
    const auto warn = [](const Exception& error) {
        LOG_AS(AppLogger, Warn, "Failed download or load cached localization: {0}", error.Message());
    };
    try {
        co_await RefreshCachedFile(_files, _mixer->Mix(url), ArchivePath(url), ReadArchive, token);
    } catch (const Exception& error) {
        token.ThrowIfCancellationRequested();
        warn(error);
    }
    try {
        if (Files::Exists(ArchivePath(url))) co_return UseArchive(ArchivePath(url));
    } catch (const FailedToFindFileForLocale&) {
        throw;
    } catch (const Exception& error) {
        warn(error);
    }
    LOG(Warn, "Getting localization from baked assets");
}

Async<> LocalizationSourceManager::UseOnline(String url, CancellationToken token) {
    const String mixed = _mixer->Mix(url);
    const auto failure = [&](Failure type) {
        return LoadBinaryLocalizationException(type,
            Format("Exception loading from \"{0}\": {1}", mixed, ErrorText(std::current_exception())),
            std::current_exception());
    };
    ETaggedFileCheckResult check;
    try {
        check = co_await RefreshCachedFile(_files, mixed, ArchivePath(url), ReadArchive, token);
    } catch (const FileNotAvailableException&) {
        throw failure(Failure::NotAvailable);
    } catch (const NoFreeSpaceException&) {
        throw failure(Failure::NoFreeSpace);
    } catch (const Exception&) {
        token.ThrowIfCancellationRequested();
        throw failure(Failure::Unknown);
    }
    if (check.remoteStatus != FileStatus::Available) {
        const bool isConnected = check.remoteStatus == FileStatus::NotAvailable;
        throw LoadBinaryLocalizationException(isConnected ? Failure::NotAvailable : Failure::NoConnection,
            Format("OnlineBinaryLocalizationFactory: check result isCachedLocally={0}, isUpToDateLocally={1} of "
                   "reference at {2} stored in {3}, status = {4}",
                check.isCachedLocally, check.isUpToDateLocally, mixed, ArchivePath(url),
                isConnected ? "NotAvailable" : "NoConnection"));
    }
    try {
        UseArchive(ArchivePath(url));
    } catch (const FailedToFindFileForLocale&) {
        throw;
    } catch (const Exception& error) {
        LOG(Error, error.Message());
        throw LoadBinaryLocalizationException(
            Failure::Unknown, mixed + "\n" + error.Message(), std::current_exception());
    }
}

} // namespace Kvd::Localization
