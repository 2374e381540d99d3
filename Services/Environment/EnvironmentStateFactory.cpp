#include "Environment/EnvironmentStateFactory.h"

#include "Diagnostics/Log.h"
#include "Downloads/CachedFile.h"
#include "Downloads/Urls.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Json/JSONCodec.h"
#include "Net/Http.h"
#include "Platform/Networking.h"
#include "Platform/TempFile.h"
#include "Server/OfflineServer/OfflinePlayerIdStorage.h"

namespace Kvd::Features::StartupEnvironmentState {

using namespace DownloadableFiles;
using Failure = LoadEnvironmentException::Type;

static EnvironmentState Decode(std::string_view json) { return JSON::JSONCodec().Decode<EnvironmentState>(json); }
static EnvironmentState Read(const String& path) {
    EnvironmentState state = Decode(Files::Read(path));
    state.eTag = LocalETag(path);
    return state;
}

// Returns whether there is a game of a player without a login.
static bool HasSavedGame() {
    return std::ranges::any_of(Files::Below(Folders::Current().data),
        [start = OfflinePlayerIdStorage::SavePath("")](const String& path) { return path.StartsWith(start); });
}

Async<EnvironmentState> EnvironmentStateFactory::Create() {
    if (_properties->startupContentMode != StartupContentMode::Offline) {
        const String overridePath = Files::PathBelow(Folders::Current().data, EnvironmentConfig);
        if (Files::Exists(overridePath)) co_return Read(overridePath);
        if (_properties->startupContentMode == StartupContentMode::Online) co_return co_await Download();
        if (std::optional<EnvironmentState> cached = co_await ReadCached()) co_return std::move(*cached);
        // The server may keep the player's state. A game that began without it would be gone at the next start.
        if (!_properties->baseUrl.IsNullOrEmpty() && !HasSavedGame()) co_return co_await Download();
    }
    co_return BuiltIn();
}

EnvironmentState EnvironmentStateFactory::BuiltIn() const { return Read(ContentFile(_properties->offlineEnvState)); }

Async<EnvironmentState> EnvironmentStateFactory::Download() {
    const String url = JoinUrl(_properties->baseUrl, EnvironmentConfig);
    const auto failure = [&](Failure type, const String& reason) {
        return LoadEnvironmentException(type, "Cannot load file from \"" + url + "\": " + reason);
    };
    const auto describe = [](const char* result, int32_t status, const String& error) {
        return Format("result = {0}, responseCode = {1}, error = {2}", result, status, error);
    };
    HttpRequest request{
        .url = url, .timeout = std::chrono::seconds(15), .bodyLimit = 1 << 20, .followsRedirects = true};
    HttpResponse response;
    try {
        response = co_await Http::Send(std::move(request));
    } catch (const HttpException& error) {
        using Kind = HttpException::Kind;
        if (Jub::Platform::Networking::connectionStatus() == Jub::Platform::InternetConnectionStatus::Offline)
            throw failure(Failure::Offline, "There is no internet connection");
        if (error.kind == Kind::Timeout) throw failure(Failure::Timeout, "Request timeout");
        if (error.kind == Kind::Decoding || error.kind == Kind::TooLarge)
            throw failure(Failure::DataProcessingError, describe("DataProcessingError", 0, error.Message()));
        throw failure(Failure::ConnectionError, describe("ConnectionError", 0, error.Message()));
    } catch (const ArgumentException& error) {
        throw failure(Failure::Other, error.Message());
    }
    // A server without one serves content alone.
    if (response.status == 404 && _properties->startupContentMode == StartupContentMode::Cached) co_return BuiltIn();
    if (response.status < 200 || response.status > 299)
        throw failure(Failure::ProtocolError, describe("ProtocolError", response.status, response.reason));
    try {
        EnvironmentState state = Decode(response.body);
        state.eTag = FindHeader(response.headers, "ETag");
        co_return std::move(state);
    } catch (const Exception& error) { // a login page of a Wi-Fi, for example
        throw failure(Failure::DataProcessingError, error.Message());
    }
}

Async<std::optional<EnvironmentState>> EnvironmentStateFactory::ReadCached() {
    const String path = TempFiles::Runtime::TempFile::Create(EnvironmentConfig).fullPath;
    try {
        co_await RefreshCachedFile(_files, _mixer->Mix(JoinUrl(_properties->baseUrl, EnvironmentConfig)), path, Read);
    } catch (const Exception&) {
        LOG(Warn, "Something went wrong while downloading env config, exception: {0}",
            ErrorText(std::current_exception()));
    }
    try {
        if (Files::Exists(path)) co_return Read(path);
    } catch (const Exception&) {
        LOG(Warn, "Something went wrong while parsing env config, exception: {0}", ErrorText(std::current_exception()));
        Files::Remove(path);
    }
    co_return std::nullopt;
}

} // namespace Kvd::Features::StartupEnvironmentState
