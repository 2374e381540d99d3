#pragma once
#include "Types/Decimal.h"

namespace Kvd::Meta {

// A sequence of chance that its seed fixes, on every machine and for good: levels and offers are made from it.
class SystemRandomGenerator {
public:
    explicit SystemRandomGenerator(int32_t seed) : _state(int64_t{seed}) {}

    // Returns a number from 0 to 2,147,483,646.
    int32_t Next();
    // Returns a number from 0 to below max; 0 for a max of 0.
    int32_t Next(int32_t max);
    // Returns a number from 0 on, always below 1.
    float NextFloat();
    // Returns a number from min to max, both included.
    int32_t NextInRange(int32_t min, int32_t max);
    Decimal NextInRange(const Decimal& min, const Decimal& max);

private:
    uint64_t Output();

    uint64_t _state;
};

using IRandomGenerator = SystemRandomGenerator;

} // namespace Kvd::Meta

using Kvd::Meta::IRandomGenerator;
using Kvd::Meta::SystemRandomGenerator;
