#include "Saves/StateSynchronizationChecker.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Saves/StateDiff.h"
#include "Text/Format.h"

namespace Kvd::StateSynchronizationChecker {

using JSON::Node;

namespace {

// Copies the parts of the state that only the server has, and those that a backend need not keep.
void TakeServersOwn(Node& client, const Node& server) {
    for (const char* name : {"lastRequestTime", "serverGameState", "clockState", "visitedPeriodStateTable"})
        client[name] = server[name].Clone();
    for (const char* time : {"totalTimeInGame", "lastHeartbeatTime"})
        client["timeMetricsState"][time] = server["timeMetricsState"][time].Clone();
    const auto& rows = server["leaderboardStateTable"]["items"].Members();
    for (auto& [id, row] : client["leaderboardStateTable"]["items"].Members())
        if (const Node* same = rows.Find(id)) row["roomId"] = (*same)["roomId"].Clone();
}

} // namespace

void StateSynchronizationChecker::CheckStates(
    const String& command, const GameState& clientState, const GameState& serverState) {
    Node client = Node::Parse(_json->Encode(clientState));
    const Node server = Node::Parse(_json->Encode(serverState));
    TakeServersOwn(client, server);
    String differences = "";
    for (const StateDiff& difference : GetStateDiff(client, server))
        differences = differences + ToText(difference) + " \n";
    if (differences.IsNullOrEmpty()) return;
    _checkCount++;
    try {
        Dump(command, client, server, differences);
    } catch (const Exception& error) {
        LOG(Error, "The states can't be written: {0}", error.Message());
    }
    _report(StatesOutOfSyncException(Format("States are out of sync on command {0} \n {1}", command, differences)));
}

void StateSynchronizationChecker::Dump(
    const String& command, const Node& client, const Node& server, const String& differences) {
    // Some commands have the names of folders in theirs.
    const String path = Format("{0}/{1}_{2}_", _dumpFolder, _checkCount, command.Replace("/", "_"));
    Files::Write(path + "client", Indentize(client.ToJson()));
    Files::Write(path + "server", Indentize(server.ToJson()));
    Files::Write(path + "diff", differences);
}

std::string Indentize(std::string_view json) {
    std::string text;
    int32_t indent = 8;
    const auto breakLine = [&] { text.append("\n").append(std::max(indent, 0), ' '); };
    for (const char c : json) {
        if (c == '}') {
            indent -= 8;
            breakLine();
        }
        if (c == ':')
            text.append(" : ");
        else
            text.push_back(c);
        if (c == '{') indent += 8;
        if (c == '{' || c == ',') breakLine();
    }
    return text;
}

} // namespace Kvd::StateSynchronizationChecker
