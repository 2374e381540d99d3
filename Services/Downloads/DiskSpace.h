#pragma once
#include "Types/String.h"

namespace Kvd::DownloadableFiles {

// Returns the free bytes of the disk that holds the downloads.
struct GetRemainingDiskSpace : std::function<int64_t()> {
    using function::function;
};

// Wraps a query so that it returns 2 GiB when it fails.
GetRemainingDiskSpace WithFallback(std::function<int64_t()> query);

} // namespace Kvd::DownloadableFiles

using Kvd::DownloadableFiles::GetRemainingDiskSpace;
