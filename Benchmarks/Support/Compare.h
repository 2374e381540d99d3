#pragma once
#include "Types/String.h"

namespace Bench {

struct Time;

// Keeps the compiler from dropping a result.
template<class T> void Keep(const T& value) { asm volatile("" : : "g"(&value) : "memory"); }

// Registers the figures of a group: BENCH(match_data, Walks) { Compare(...); } belongs to "match-data".
#define BENCH(group, name)                                                                                             \
    static void name();                                                                                                \
    static const Bench::Register register##name{#group, name};                                                         \
    static void name()

struct Register {
    Register(std::string group, void (*run)());
};

// One figure: how long ours takes beside a known library's or a plain loop's way of doing the same, in the same run.
// Prints the nanoseconds of one operation; the figure is how many times as long ours takes. The shortest call counts,
// so each must do the same work.
void Compare(const char* name, double limit, int64_t operations, const std::function<void()>& ours,
    const std::function<void()>& theirs);

// A count that must stay within its limit.
void Count(const char* name, double count, double limit);

// A length that depends on the machine: its figure must stay within the limit. Prints the milliseconds, too.
void Count(const char* name, const Time& time, double limit);

// Returns the time that all threads of the program have run, in milliseconds.
double ProcessorTime();

// How often this thread has taken memory so far.
int64_t Allocations();

} // namespace Bench
