/*
 * Keeps a linked list of system entries, to which each entry adds itself when it is constructed.
 */
#include "Match/MatchSystem.h"

namespace {

// Initialized with a constant, so it is null before the constructor of any static entry runs,
// whatever the order of the files.
const MatchSystemEntry* first = nullptr;

} // namespace

MatchSystemEntry::MatchSystemEntry(std::string_view className, Maker make)
    : name(ShortName(className)), make(make), next(std::exchange(first, this)) {}

const MatchSystemEntry* MatchSystemEntry::First() { return first; }

const MatchSystemEntry* MatchSystemEntry::Find(std::string_view name) {
    const MatchSystemEntry* entry = first;
    while (entry && entry->name != name) entry = entry->next;
    return entry;
}
