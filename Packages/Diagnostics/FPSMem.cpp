#include "Diagnostics/FPSMem.h"

#include <unistd.h>

#include <fstream>

namespace Kvd::FPSMemorySpy {

MemorySize FPSMem::memorySize() {
    using Clock = std::chrono::steady_clock;
    static std::mutex mutex;
    static MemorySize size;
    static Clock::time_point next;

    const std::lock_guard lock(mutex);
    if (const auto now = Clock::now(); now >= next) {
        next = now + std::chrono::milliseconds(500);
        int64_t total = 0, resident = 0; // pages
        std::ifstream("/proc/self/statm") >> total >> resident;
        size.inBytes = resident * sysconf(_SC_PAGESIZE);
    }
    return size;
}

} // namespace Kvd::FPSMemorySpy
