#include "Rules/Numbers/SystemRandomGenerator.h"

namespace Kvd::Meta {

namespace {

constexpr int32_t end = std::numeric_limits<int32_t>::max();

} // namespace

uint64_t SystemRandomGenerator::Output() {
    _state += 0x9E3779B97F4A7C15;
    uint64_t mixed = _state;
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
    return mixed ^ (mixed >> 31);
}

int32_t SystemRandomGenerator::Next() {
    int32_t next = end;
    while (next == end) next = Output() >> 33;
    return next;
}

int32_t SystemRandomGenerator::Next(int32_t max) {
    if (max < 0) throw ArgumentOutOfRangeException("max");
    return int64_t{Next()} * max / end;
}

float SystemRandomGenerator::NextFloat() {
    Next();
    return std::min(static_cast<float>(Next()) / 2147483648.0f, std::nextafter(1.0f, 0.0f));
}

int32_t SystemRandomGenerator::NextInRange(int32_t min, int32_t max) {
    if (max < min) throw ArgumentOutOfRangeException("max");
    return min + Next() * (int64_t{max} - min + 1) / end;
}

Decimal SystemRandomGenerator::NextInRange(const Decimal& min, const Decimal& max) {
    return min + (max - min) * Next() / (end - 1);
}

} // namespace Kvd::Meta
