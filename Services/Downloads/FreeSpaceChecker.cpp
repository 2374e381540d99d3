#include "Downloads/FreeSpaceChecker.h"

#include "Diagnostics/Log.h"

namespace Kvd::Features::FreeSpaceChecker {

Async<bool> FreeSpaceChecker::Check(int32_t freeSpaceRequirementMB) {
    constexpr int64_t MB = 1 << 20;
    const int64_t freeMB = _getRemainingDiskSpace() / MB;
    if (freeMB >= freeSpaceRequirementMB) co_return true;
    LOG(Warn, "Free space requirement not met, free space remaining: {0}", freeMB);
    co_await _showDialog(CancellationToken());
    co_return false;
}

} // namespace Kvd::Features::FreeSpaceChecker
