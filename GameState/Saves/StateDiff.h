#pragma once
#include "Json/Node.h"

namespace Kvd::StateSynchronizationChecker {

// One place where the client's state (left) and the server's (right) differ.
struct StateDiff {
    enum Operation { Add, Remove, Change }; // only the client has it, only the server has it, both have another

    String fieldPath; // "/playerLevelState/levelIndex"
    Operation operation;
    String leftValue, rightValue;
};

String ToText(const StateDiff& difference);

// Lists are compared item by item.
List<StateDiff> GetStateDiff(const JSON::Node& left, const JSON::Node& right);

} // namespace Kvd::StateSynchronizationChecker
