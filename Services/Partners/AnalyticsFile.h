#pragma once
#include "Types/String.h"

namespace OLVA {

// A text file that lines are appended to. A full file is renamed to "path.old", so the two never hold more than twice
// the limit. A line that can't be written is dropped.
class AnalyticsFile final {
public:
    explicit AnalyticsFile(String path, int64_t maxBytes = 1 << 20) : _path(std::move(path)), _maxBytes(maxBytes) {}

    void Append(std::string_view line);

private:
    const String _path;
    const int64_t _maxBytes;
    bool _hasWarned = false;
};

} // namespace OLVA
