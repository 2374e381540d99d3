/*
 * Runs the registered measurements and tells by its exit code whether every figure keeps its
 * limit. Register constructors fill one list of groups and functions, which main then walks.
 * Compare reduces two timed functions to a ratio, Count takes a plain figure, and both end in
 * Print, the place where allHold can turn false. The replaced operator new feeds the counter that
 * Allocations reads, so a caller reads it before and after its work and subtracts.
 */
#include "Bench/Support/Compare.h"

namespace Bench {

namespace {

struct Entry {
    std::string_view group;
    void (*run)();
};

std::vector<Entry>& Entries() {
    // Made at the first call, so the list exists for whichever Register constructor runs first, in
    // any file.
    static std::vector<Entry> entries;
    return entries;
}

bool allHold = true;
// Initialized as a constant, so operator new may count before the constructors of other globals
// have run.
std::atomic<int64_t> allocations = 0;

double Seconds(const std::function<void()>& work, int calls) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < calls; i++) work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / calls;
}

void Print(const char* name, const std::string& ours, const std::string& theirs, double ratio, double limit) {
    const bool holds = ratio <= limit;
    allHold &= holds;
    printf("%-52s %12s %12s  ratio %5.2f  limit %5.2f  %s\n", name, ours.c_str(), theirs.c_str(), ratio, limit,
        holds ? "holds" : "TOO SLOW");
    fflush(stdout);
}

std::string Nanoseconds(double seconds, int64_t operations) {
    char text[32];
    snprintf(text, sizeof text, "%.1f ns", seconds * 1e9 / static_cast<double>(operations));
    return text;
}

} // namespace

Register::Register(const char* group, void (*run)()) { Entries().push_back({group, run}); }

void Compare(const char* name, double limit, int64_t operations, const std::function<void()>& ours,
    const std::function<void()>& theirs) {
    // By turns, so that whatever else the machine does falls on both; the best time of each is its own.
    const double once = std::max(Seconds(ours, 1), Seconds(theirs, 1));
    // A round aims at 10 ms, so that the clock's own cost hardly counts: 2 ms a call gives 5
    // calls, and then 100 rounds, cut to 40.
    const int calls = std::clamp(static_cast<int>(0.01 / once), 1, 100000);
    const int rounds = std::clamp(static_cast<int>(1.0 / (once * calls)), 5, 40);
    double best = 1e9, bestOfTheirs = 1e9;
    for (int i = 0; i < rounds; i++) {
        best = std::min(best, Seconds(ours, calls));
        bestOfTheirs = std::min(bestOfTheirs, Seconds(theirs, calls));
    }
    Print(name, Nanoseconds(best, operations), Nanoseconds(bestOfTheirs, operations), best / bestOfTheirs, limit);
}

int64_t Allocations() { return allocations; }

// The value itself stands as the ratio, so a limit of 0 fails from the first unit counted.
void Count(const char* name, const char* unit, double value, double limit) {
    char text[48];
    snprintf(text, sizeof text, "%g %s", value, unit);
    Print(name, text, "", value, limit);
}

} // namespace Bench

void* operator new(size_t size) {
    Bench::allocations.fetch_add(1, std::memory_order_relaxed);
    if (void* memory = malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { free(memory); }
void operator delete(void* memory, size_t) noexcept { free(memory); }

// bench [GROUP]: exits with 1 when a limit does not hold, with 2 when there is no such group.
int main(int count, char** arguments) {
    const std::string_view wanted = count > 1 ? arguments[1] : "";
    std::string_view last;
    bool any = false;
    for (const auto& [group, run] : Bench::Entries()) {
        if (!wanted.empty() && wanted != group) continue;
        if (group != last)
            printf("%.*s\n%-52s %12s %12s\n", static_cast<int>(group.size()), group.data(), "", "ours", "theirs");
        last = group;
        any = true;
        run();
    }
    if (!any) fprintf(stderr, "There are no figures of the group \"%s\".\n", arguments[1]);
    return !any ? 2 : !Bench::allHold;
}
