#pragma once
#include "Current/GameState.h"
#include "Reference/Reference.h"

#include <random>

namespace Kvd::Test {

// Fills values of any described type: mostly with ids of the state, records and small numbers, sometimes with nonsense.
class RandomValues {
public:
    RandomValues(const IReference& reference, uint32_t seed) : _reference(reference), _random(seed) {}

    void Fill(const Type& type, void* value, const GameState& state);
    // Returns a number from 0 to count - 1.
    int32_t Below(int32_t count) { return _random() % count; }

private:
    int64_t DrawNumber(const Type& type);
    int64_t DrawId(const Type& type, const GameState& state);
    void FillLink(const Type& type, void* link);
    void AddEntry(const Type& type, void* container, const GameState& state);

    const IReference& _reference;
    std::mt19937 _random;
    Map<const Type*, List<void*>> _records; // by class, each as an object of that class
};

} // namespace Kvd::Test
