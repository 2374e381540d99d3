#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"

#include <malloc.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <time.h>
#include <unistd.h>

namespace Bench {

namespace {

struct Entry {
    std::string group;
    void (*run)();
};

std::vector<Entry>& Entries() {
    static std::vector<Entry> entries;
    return entries;
}

// Which rows of a benchmark have held in any of its tries, in their order. The processes that measure share it.
constexpr size_t MostRows = 1000;
bool* const held = static_cast<bool*>(
    mmap(nullptr, MostRows * sizeof(bool), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
size_t rows = 0; // so far, in this process
bool allHold = true;
thread_local int64_t allocations = 0;

double Seconds(const std::function<void()>& work, int calls) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < calls; i++) work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / calls;
}

// Ends a line with what must stay within its limit.
void Judge(double figure, double limit) {
    const bool holds = figure <= limit;
    bool& hasHeld = held[rows++];
    hasHeld |= holds;
    allHold &= hasHeld;
    printf("%10.2f %8.2f  %s\n", figure, limit, holds ? "holds" : hasHeld ? "held before" : "FAILS");
    fflush(stdout);
}

// In a process of its own, so that no figure depends on the memory that others before it have taken and freed. It
// keeps freed memory, as the game does. Returns the status as waitpid() tells it: 0 if each limit has held by now.
int RunAlone(void (*run)()) {
    fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        mallopt(M_MMAP_THRESHOLD, 32 << 20);
        mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
        run();
        exit(!allHold);
    }
    int status = -1;
    waitpid(child, &status, 0);
    return status;
}

} // namespace

Register::Register(std::string group, void (*run)()) {
    std::ranges::replace(group, '_', '-');
    Entries().push_back({std::move(group), run});
}

void Compare(const char* name, double limit, int64_t operations, const std::function<void()>& ours,
    const std::function<void()>& theirs) {
    // By turns, so that whatever else the machine does falls on both; the best time of each is its own.
    const double once = std::max(Seconds(ours, 1), Seconds(theirs, 1));
    const int calls = std::clamp(static_cast<int>(0.01 / once), 1, 100000);
    const int rounds = std::clamp(static_cast<int>(1.0 / (once * calls)), 5, 40);
    double best = 1e9, bestOfTheirs = 1e9;
    for (int i = 0; i < rounds; i++) {
        best = std::min(best, Seconds(ours, calls));
        bestOfTheirs = std::min(bestOfTheirs, Seconds(theirs, calls));
    }
    const double nanoseconds = 1e9 / operations;
    printf("%-52s %9.1f ns %9.1f ns", name, best * nanoseconds, bestOfTheirs * nanoseconds);
    Judge(best / bestOfTheirs, limit);
}

int64_t Allocations() { return allocations; }

double ProcessorTime() {
    timespec now{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
    return now.tv_sec * 1e3 + now.tv_nsec / 1e6;
}

void Count(const char* name, double count, double limit) {
    printf("%-77s", name);
    Judge(count, limit);
}

void Count(const char* name, const Time& time, double limit) {
    printf("%-52s %9.2f ms %9.2f ms", name, time.milliseconds, time.milliseconds / time.figure);
    Judge(time.figure, limit);
}

} // namespace Bench

void* operator new(size_t size) {
    Bench::allocations++;
    if (void* memory = malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { free(memory); }
void operator delete(void* memory, size_t) noexcept { free(memory); }

// bench [GROUP]: exits with 1 when a limit does not hold, with 2 when there is no such group.
int main(int count, char** arguments) {
    const std::string_view wanted = count > 1 ? arguments[1] : "";
    std::string last;
    bool any = false, allHold = true;
    std::ranges::stable_sort(Bench::Entries(), {}, &Bench::Entry::group);
    for (const auto& [group, run] : Bench::Entries()) {
        if (!wanted.empty() && wanted != group) continue;
        if (group != last) printf("%-52s %12s %12s %10s %8s\n", group.c_str(), "ours", "theirs", "figure", "limit");
        last = group;
        any = true;
        std::fill_n(Bench::held, Bench::MostRows, false);
        int status = Bench::RunAlone(run);
        // Another program, or an unlucky place in memory, slows one process. Slow code slows each, so a row fails only
        // when it does so every time. A crash is no matter of speed.
        for (int32_t again = 0; again < 2 && WIFEXITED(status) && status != 0; again++) {
            printf("That once more:\n");
            status = Bench::RunAlone(run);
        }
        if (WIFSIGNALED(status)) printf("FAILS: ended by a signal, %s\n", strsignal(WTERMSIG(status)));
        allHold &= status == 0;
    }
    if (!any) fprintf(stderr, "There are no figures of the group \"%s\".\n", arguments[1]);
    return !any ? 2 : !allHold;
}
