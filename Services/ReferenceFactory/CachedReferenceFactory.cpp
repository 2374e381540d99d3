/*
 * Obtains static data by falling back step by step: the refreshed local copy, the copy that was
 * loaded last, the data that the program came with. A failed download or read is logged and leads
 * to the next step, while an exception from the offline factory reaches the caller.
 */
#include "ReferenceFactory/CachedReferenceFactory.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"

namespace Kvd::Features::ReferenceFactory {

using namespace DownloadableFiles;

namespace {

std::shared_ptr<IReference> LoadGood(const DownloadedReference& downloaded) {
    try {
        return downloaded.Load();
    } catch (const Exception& error) {
        LOG_AS(CachedReferenceFactory, Warn, "The downloaded reference can't be used: " + error.Message());
        // When the former copy fails too, the exception ends in CreateCached, which then returns
        // null.
        return downloaded.LoadFormer();
    }
}

} // namespace

Async<std::shared_ptr<IReference>> CachedReferenceFactory::Create(const Map<String, String>& abTestVariables) {
    const String* address = abTestVariables.Find(AddressVariable);
    // A null address, for a missing variable, skips the download altogether.
    return CreateFrom(address ? *address : nullptr);
}

Async<std::shared_ptr<IReference>> CachedReferenceFactory::CreateFrom(String address) {
    if (!address.IsNull())
        if (auto cached = co_await CreateCached(address)) co_return cached;
    LOG(Warn, "Getting reference from baked file");
    co_return _offlineReferenceFactory();
}

Async<std::shared_ptr<IReference>> CachedReferenceFactory::CreateCached(String address) {
    try {
        const DownloadedReference downloaded(address, *_urlQueryMixer);
        // Whatever becomes of it, the last good copy is still there.
        co_await Refresh(downloaded);
        // The file is missing after a failed first download; the null result then selects the
        // baked data.
        if (Files::Exists(downloaded.localPath)) co_return LoadGood(downloaded);
    } catch (const std::exception&) {
        LOG(Warn, "Something went wrong while downloading reference");
    }
    co_return nullptr;
}

Async<> CachedReferenceFactory::Refresh(DownloadedReference downloaded) {
    try {
        const auto& [url, localPath] = downloaded;
        const ETaggedFileCheckResult check = co_await CheckETagged(_dfFactory, url, localPath);
        // Without an answer from the server, the local file is left as it is.
        if (check.remoteStatus == FileStatus::Available && !check.isUpToDateLocally)
            co_await DownloadETagged(_dfFactory, url, localPath);
    } catch (const std::exception&) {
        LOG(Warn, "Something went wrong while downloading reference");
    }
}

} // namespace Kvd::Features::ReferenceFactory
