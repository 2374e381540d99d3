#pragma once
#include "AssetManager/BundleBuilder.h"
#include "Server/OfflineServer/OfflineServer.h"
#include "Support/HttpServer.h"
#include "Support/TempFolder.h"

#include <future>

namespace Tests {

// A whole backend on this machine, for one player. It runs the real server handlers over HTTP, and serves the
// environment, the A/B settings, the static data, the texts and bundles. It answers only while Serve is being called.
class TestBackend {
public:
    static const String Token; // of the player's session

    TestBackend(
        std::shared_ptr<ITimeContext> clock, const List<Kvd::AssetManager::BundleDefinition>& bundleDefinitions);
    ~TestBackend();

    // Answers what has come. Call it in each frame.
    void Serve();

    // Writes the file that sends the next game in this data folder here.
    void PointGameHere(const String& contentMode = "Online");
    // Serves the game's own texts, with these changed.
    void PublishTexts(const Map<String, String>& changed);
    // The path of the file of this bundle.
    String BundlePath(const String& name) const;
    // The state that the server has saved.
    std::shared_ptr<GameState> SavedState() const { return _saves->Load(); }

    Map<String, Bytes> files;       // by path
    Map<String, String> abTesting;  // of the player who logs in
    Map<String, int32_t> downloads; // how often each file was sent whole
    List<String> commands;          // in order of arrival
    String resourceMapPath;

    bool isLineDown = false;
    // Called with each path first. What it returns is the answer, and a status of 0 takes the line down: a file breaks
    // off in its middle.
    std::function<std::optional<HttpResponse>(const String& path, const HttpRequest& request)> interfere;

private:
    HttpResponse Wait(const HttpRequest& request);
    HttpResponse Answer(const HttpRequest& request);
    HttpResponse SendFile(const String& path, const HttpRequest& request);
    HttpResponse RunCommand(const String& command, const HttpRequest& request);
    void OpenServer(std::shared_ptr<ITimeContext> clock);

    TempFolder _folder;
    std::shared_ptr<Kvd::JSON::IJSON> _json;
    std::shared_ptr<OfflineSaveStorage> _saves;
    std::optional<OfflineServer> _server;

    std::mutex _mutex;
    std::deque<std::packaged_task<HttpResponse()>> _waiting;
    bool _isEnding = false;

public:
    HttpServer http; // last, so that its threads end first
};

} // namespace Tests
