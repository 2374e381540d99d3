#include "Downloads/DiskSpace.h"

namespace Kvd::DownloadableFiles {

GetRemainingDiskSpace WithFallback(std::function<int64_t()> query) {
    return [query = std::move(query)] {
        try {
            return query();
        } catch (const std::exception&) {
            return int64_t{1} << 31;
        }
    };
}

} // namespace Kvd::DownloadableFiles
