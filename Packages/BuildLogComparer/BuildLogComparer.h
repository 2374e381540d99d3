#pragma once
#include "Types/Map.h"

namespace BuildLogComparer::Core {

// What a newer build has more, has no more, and has in another size: bytes by path. Of the sizes the old one comes
// first.
struct Result {
    Map<String, int64_t> added, removed;
    Map<String, std::pair<int64_t, int64_t>> changed;
};

// Returns the list of assets that a build writes into its log: bytes by path, the largest first.
String DescribeAssets(const Map<String, int64_t>& sizes);

// Compares the assets that two builds list in their logs. A log without such a list is an error.
Result Compare(const String& olderLog, const String& newerLog);

} // namespace BuildLogComparer::Core
