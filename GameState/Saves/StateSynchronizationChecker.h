#pragma once
#include "Current/GameState.h"
#include "Json/JSONCodec.h"

namespace Kvd::StateSynchronizationChecker {

struct StatesOutOfSyncException : Exception {
    using Exception::Exception;
};

// Proves that the client and the server have come to the same state. Where they differ, both states and the differences
// are left in a folder, and an error is reported.
class StateSynchronizationChecker {
public:
    using Report = std::function<void(const StatesOutOfSyncException&)>;

    StateSynchronizationChecker(std::shared_ptr<JSON::IJSON> json, String dumpFolder, Report report)
        : _json(std::move(json)), _dumpFolder(std::move(dumpFolder)), _report(std::move(report)) {}

    // Compares, after a command, the client's state when the command was sent with that of the answer.
    void CheckStates(const String& command, const GameState& client, const GameState& server);

private:
    void Dump(const String& command, const JSON::Node& client, const JSON::Node& server, const String& differences);

    std::shared_ptr<JSON::IJSON> _json;
    String _dumpFolder;
    Report _report;
    int32_t _checkCount = 0;
};

// The text in lines, as a dump has it.
std::string Indentize(std::string_view json);

} // namespace Kvd::StateSynchronizationChecker
