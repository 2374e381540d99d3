#pragma once
#include "Files/Folders.h"
#include "Rules/Protocol/IServerProtocol.h"
#include "Server/OfflineServer/OfflineServerTransport.h"
#include "Support/TempFolder.h"
#include "TestGame/Crashes.h"
#include "TestGame/TestGame.h"

namespace Kvd::Test {

// A player who plays on this device alone, from a folder that may hold a save.
struct OfflineGame {
    OfflineGame(const String& folder, std::shared_ptr<IReference> records) : reference(std::move(records)) {
        Folders::SetCurrent({.data = folder, .content = folder});
        json = Kvd::ServerProtocol::MakeProtocolJson(reference);
        saves = std::make_shared<OfflineSaveStorage>(std::make_shared<OfflinePlayerIdStorage>(preferences(folder)),
            std::make_shared<StateCodec>(reference), crashes);
        server = std::make_shared<OfflineServer>(reference, json, saves, serverClock, false);
        transport = std::make_shared<Kvd::ServerProtocol::Offline::OfflineServerTransport>(
            server, json, clientClock, [] { return false; });
        protocol = std::make_shared<IServerProtocol>(transport);
    }

    static std::shared_ptr<Preferences> preferences(const String& folder) {
        return std::make_shared<Preferences>(folder + "/preferences");
    }

    std::shared_ptr<GameState> Start() { return protocol->StartSession({.locale = "en"}).Result().data; }

    std::shared_ptr<IReference> reference;
    std::shared_ptr<JSON::IJSON> json;
    std::shared_ptr<Crashes> crashes = std::make_shared<Crashes>();
    std::shared_ptr<OfflineSaveStorage> saves;
    std::shared_ptr<TestClock> serverClock = std::make_shared<TestClock>(), clientClock = std::make_shared<TestClock>();
    std::shared_ptr<OfflineServer> server;
    std::shared_ptr<Kvd::ServerProtocol::Offline::OfflineServerTransport> transport;
    std::shared_ptr<IServerProtocol> protocol;
};

} // namespace Kvd::Test
