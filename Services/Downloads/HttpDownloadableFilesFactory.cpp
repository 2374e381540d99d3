#include "Downloads/HttpDownloadableFilesFactory.h"

#include "Errors/ExceptionFormatter.h"
#include "Files/AtomicFile.h"
#include "Files/Files.h"
#include "Files/SystemError.h"
#include "Scene/Application.h"
#include "Text/Parse.h"

namespace Kvd::DownloadableFiles {

using Ibo::FindCause;

static bool IsSuccess(const HttpResponse& response) { return response.status >= 200 && response.status < 300; }

Async<DownloadResult> StreamBasedDownloadableFilesFactory::DownloadToFile(
    String url, String localPath, DownloadOptions options) {
    if (!options.overwrite && Files::Exists(localPath)) throw Exception("File " + localPath + " already exists");
    options.token.ThrowIfCancellationRequested();
    const auto file =
        std::make_shared<AtomicFile>(localPath, DownloadableFilesDB::TempSuffix, std::chrono::milliseconds());
    const String lock = _downloadableFilesDb.CreateLock(localPath, localPath + DownloadableFilesDB::TempSuffix);
    const Disposable unlock([this, lock] { _downloadableFilesDb.DestroyLock(lock); });
    // The stream holds the file weakly, so that a failure deletes the partial file before the caller gets the error.
    const DownloadStream stream = [weak = std::weak_ptr(file)](std::string_view piece) {
        if (const auto open = weak.lock()) open->Write(piece);
    };
    const DownloadResult result = co_await DownloadToStream(url, stream, options);
    file->Commit();
    co_return result;
}

Async<HttpResponse> HttpDownloadableFilesFactory::Send(HttpRequest request, CancellationToken token) {
    while (_limits.maxConnections > 0 && _connections >= _limits.maxConnections)
        co_await Application::Get().NextFrame(token);
    _connections++;
    const Disposable release([this] { _connections--; });
    request.timeout = _limits.timeout;
    request.idleTimeout = _limits.idleTimeout;
    request.connectTimeout = _limits.connectionTimeout;
    request.followsRedirects = true;
    co_return co_await Http::Send(std::move(request), token);
}

Async<FileCheckResult> HttpDownloadableFilesFactory::Check(String url, CancellationToken token) {
    HttpRequest request{.method = "HEAD", .url = url};
    try {
        const HttpResponse response = co_await Send(std::move(request), token);
        if (!IsSuccess(response)) co_return FileCheckResult{FileStatus::NotAvailable};
        co_return FileCheckResult{FileStatus::Available, FindHeader(response.headers, "ETag"),
            TryParse<int64_t>(FindHeader(response.headers, "Content-Length")).value_or(0)};
    } catch (const HttpException&) {
        co_return FileCheckResult{FileStatus::NoConnection};
    }
}

Async<DownloadResult> HttpDownloadableFilesFactory::DownloadToStream(
    String url, DownloadStream stream, DownloadOptions options) {
    const auto size = std::make_shared<std::atomic<int64_t>>(0);
    HttpRequest request{.url = url, .bodyLimit = options.largestFile};
    request.sink = [stream, size](std::string_view piece) {
        stream(piece);
        *size += piece.size();
    };
    if (options.progress)
        request.progress = [progress = options.progress](
                               int64_t received, std::optional<int64_t> total) { *progress = {received, total}; };
    HttpResponse response;
    try {
        response = co_await Send(std::move(request), options.token);
    } catch (const HttpException& error) {
        if (error.kind == HttpException::Kind::Timeout)
            throw TimeoutException("Timed out HTTP request to Url: " + url + "\n", std::current_exception());
        const String reason =
            error.kind == HttpException::Kind::Connection ? CannotConnectText : "Error: " + error.Message();
        throw Exception(
            "Download from Url: " + url + "\nResponse Code: 0,\n" + reason + "\n", std::current_exception());
    } catch (const IOException& error) {
        throw Exception("Download from Url: " + url + " failed in download handler\nError: " + error.Message() + "\n",
            std::current_exception());
    }
    if (!IsSuccess(response)) throw FileNotAvailableException(response.status);
    co_return DownloadResult{FindHeader(response.headers, "ETag"), *size};
}

bool IsSocketError(const std::exception_ptr& error) {
    const auto failure = FindCause<HttpException>(error);
    return failure &&
           (failure->kind == HttpException::Kind::Connection || failure->kind == HttpException::Kind::Timeout);
}

bool IsDiskFull(const std::exception_ptr& error) {
    const auto failure = FindCause<FileException>(error);
    return (failure && failure->IsDiskFull()) || FindCause<NoFreeSpaceException>(error);
}

} // namespace Kvd::DownloadableFiles
