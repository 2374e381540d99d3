#include "Render/DrawingHeap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <thread>

namespace Engine {

namespace {

constexpr uintptr_t HugePage = 2 << 20;

char* populatedEnd = nullptr; // of the heap

// The system may have to move other memory before it has a huge page, and the first thread that writes to the page
// waits for that. So another thread writes to each page before a frame does. Replacing a zero by a zero keeps what
// other threads have written there. With MADV_POPULATE_WRITE no thread could map memory meanwhile, as the driver does
// when it is loaded.
void PopulatePages(char* first, char* end) {
    std::thread([=] {
        constexpr ptrdiff_t smallPage = 4096;
        for (char* page = first; page < end; page += smallPage) {
            char zero = 0;
            std::atomic_ref(*page).compare_exchange_strong(zero, 0);
        }
    }).detach();
}

} // namespace

void DrawingHeap::KeepFreedMemory() {
    constexpr int reserved = 1 << 30;      // of addresses only
    constexpr ptrdiff_t usual = 152 << 20; // what a room has used when its fight begins
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
    mallopt(M_TOP_PAD, reserved);
    char* const heap = static_cast<char*>(sbrk(0));
    void* volatile more = malloc(16 << 20); // than there is, so that the heap grows by all of the reserve
    free(more);
    mallopt(M_TOP_PAD, 16 << 20);
    char* const first = heap + (HugePage - reinterpret_cast<uintptr_t>(heap) % HugePage) % HugePage;
    char* const end = static_cast<char*>(sbrk(0));
    if (end <= first) return;
    madvise(first, end - first, MADV_HUGEPAGE);
    populatedEnd = first + std::min(end - first, usual);
    PopulatePages(first, populatedEnd);
}

void DrawingHeap::PopulateAhead(ptrdiff_t size) {
    if (!populatedEnd) return;
    char* const end = static_cast<char*>(sbrk(0));
    const char* const used = end - mallinfo2().keepcost; // that is the free memory at the top
    char* const first = populatedEnd;
    while (populatedEnd - used < size && end - populatedEnd >= ptrdiff_t(HugePage)) populatedEnd += HugePage;
    if (populatedEnd != first) PopulatePages(first, populatedEnd);
}

// A fight takes some 30 MB more, and so does a walk through the lobby's pages. This keeps a few megabytes ready, which
// is enough for a fight; a page with large pictures may take more at once.
void DrawingHeap::PopulateNextPages() {
    constexpr int32_t framesBetween = 16; // asking the heap takes a fraction of a millisecond
    static int32_t frame = 0;
    if (++frame % framesBetween == 0) PopulateAhead(3 * HugePage);
}

} // namespace Engine
