#pragma once

namespace Kvd::FPSMemorySpy {

struct MemorySize {
    int64_t inBytes = 0;

    int64_t inMb() const { return inBytes >> 20; }
};

// The memory that the program takes, read anew at most twice a second. Any thread may ask.
struct FPSMem {
    static MemorySize memorySize();
};

} // namespace Kvd::FPSMemorySpy
