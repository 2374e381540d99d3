#pragma once
#include "Files/Files.h"
#include "Json/JSONCodec.h"
#include "Rules/Protocol/IServerProtocolTransport.h"

namespace Kvd::Meta::Protocol {

// Receives each command that is sent. The game registers none.
class IServerProtocolCommandLogger {
public:
    virtual ~IServerProtocolCommandLogger() = default;
    virtual void RecordCommand(const String& commandId, const Any& parameters) = 0;
};

// Keeps all commands in a file, as one JSON array. Not used by the game.
class ServerProtocolCommandFileLogger final : public IServerProtocolCommandLogger {
public:
    ServerProtocolCommandFileLogger(std::shared_ptr<JSON::IJSON> json, String path)
        : _json(std::move(json)), _path(std::move(path)) {}

    void RecordCommand(const String& commandId, const Any& parameters) override {
        if (!_entries.empty()) _entries += ",";
        _entries += "{\"utcTime\":" + _json->Encode(DateTime::ReadSystemClock()) +
                    ",\"commandId\":" + _json->Encode(commandId) + ",\"parameters\":" +
                    (parameters.IsNull() ? "null" : _json->Encode(parameters.GetType(), parameters.Data())) + "}";
        Files::Write(_path, "[" + _entries + "]");
    }

private:
    const std::shared_ptr<JSON::IJSON> _json;
    const String _path;
    std::string _entries;
};

} // namespace Kvd::Meta::Protocol
