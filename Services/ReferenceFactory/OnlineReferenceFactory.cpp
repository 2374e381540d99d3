/*
 * Downloads the server's static data, checks that the server still offers it, and reads the local
 * copy one frame later. A failed download, an unfavourable status and unreadable data each turn
 * into a LoadReferenceException whose type tells the cause; there is no fallback to older data.
 */
#include "ReferenceFactory/OnlineReferenceFactory.h"

#include "Diagnostics/Log.h"
#include "ReferenceFactory/LoadReferenceException.h"
#include "Scene/Application.h"

namespace Kvd::Features::ReferenceFactory {

using namespace DownloadableFiles;
using Root::LoadReferenceException;

namespace {

// Of the download that has just failed.
LoadReferenceException DownloadFailed(LoadReferenceException::Type type, const String& url) {
    // This works in a catch block only: outside one, current_exception is null and the cause would
    // be lost.
    const std::exception_ptr error = std::current_exception();
    return {type, Format("Exception loading from \"{0}\": {1}", url, ErrorText(error)), error};
}

void CheckAvailable(const ETaggedFileCheckResult& check, const DownloadedReference& downloaded) {
    if (check.remoteStatus == FileStatus::Available) return;
    // NotAvailable means that the server was reached; any other status that gets here is reported
    // as no connection.
    const bool isConnected = check.remoteStatus == FileStatus::NotAvailable;
    const String message = Format("OnlineReferenceFactory: check result isCachedLocally={0}, isUpToDateLocally={1} of "
                                  "reference at {2} stored in {3}, status = {4}",
        check.isCachedLocally, check.isUpToDateLocally, downloaded.url, downloaded.localPath,
        isConnected ? "NotAvailable" : "NoConnection");
    if (isConnected)
        throw LoadReferenceException(LoadReferenceException::Type::NotAvailable, message,
            std::make_exception_ptr(Root::LoadReferenceNotAvailableException()));
    throw LoadReferenceException(LoadReferenceException::Type::NoConnection, message,
        std::make_exception_ptr(Root::LoadReferenceNoConnectionException()));
}

} // namespace

Async<std::shared_ptr<IReference>> OnlineReferenceFactory::Create(const Map<String, String>& abTestVariables) {
    return CreateFrom(abTestVariables.Get(AddressVariable));
}

Async<std::shared_ptr<IReference>> OnlineReferenceFactory::CreateFrom(String address) {
    const DownloadedReference downloaded(address, *_urlQueryMixer);
    // These names refer into downloaded, which stays in the coroutine's frame across the awaits.
    const auto& [url, localPath] = downloaded;
    try {
        co_await CheckAndDownloadETagged(_dfFactory, url, localPath);
    } catch (const FileNotAvailableException&) {
        throw DownloadFailed(LoadReferenceException::Type::NotAvailable, url);
    } catch (const NoFreeSpaceException&) {
        throw DownloadFailed(LoadReferenceException::Type::NoFreeSpace, url);
    } catch (const std::exception&) {
        throw DownloadFailed(LoadReferenceException::Type::Unknown, url);
    }
    // The status is asked again even after a download without an exception, so that the local copy
    // is not read unless the server has the file.
    CheckAvailable(co_await CheckETagged(_dfFactory, url, localPath), downloaded);
    co_await Application::Get().NextFrame(); // reading takes a while: show first that the download is done
    try {
        co_return downloaded.Load();
    } catch (const Exception& error) {
        LOG(Error, error.Message());
        // An Exception from reading counts as VersionMismatch, also when the file is merely
        // damaged.
        throw LoadReferenceException(
            LoadReferenceException::Type::VersionMismatch, url + "\n" + error.Message(), std::current_exception());
    }
}

} // namespace Kvd::Features::ReferenceFactory
