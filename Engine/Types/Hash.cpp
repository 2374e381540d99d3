#include "Types/Hash.h"

namespace Engine {

namespace {

constexpr uint64_t Seed = 0xA0761D6478BD642Full, Other = 0xE7037ED1A0B428DBull;

uint64_t Mix(uint64_t a, uint64_t b) {
    const unsigned __int128 product = static_cast<unsigned __int128>(a) * b;
    return static_cast<uint64_t>(product) ^ static_cast<uint64_t>(product >> 64);
}

template<class T> uint64_t Read(const char* from) {
    T value;
    memcpy(&value, from, sizeof value);
    return value;
}

} // namespace

uint32_t HashBytes(std::string_view bytes) {
    const char* at = bytes.data();
    const size_t size = bytes.size();
    uint64_t seed = Seed, first = 0, second = 0;
    if (size > 16) {
        size_t remaining = size;
        for (; remaining > 16; remaining -= 16, at += 16)
            seed = Mix(Read<uint64_t>(at) ^ Other, Read<uint64_t>(at + 8) ^ seed);
        first = Read<uint64_t>(at + remaining - 16);
        second = Read<uint64_t>(at + remaining - 8);
    } else if (size >= 4) {
        // Two overlapping pairs cover 4 to 16 bytes without a loop.
        const size_t step = size >> 3 << 2;
        first = Read<uint32_t>(at) << 32 | Read<uint32_t>(at + step);
        second = Read<uint32_t>(at + size - 4) << 32 | Read<uint32_t>(at + size - 4 - step);
    } else if (size > 0) {
        first = Read<uint8_t>(at) << 16 | Read<uint8_t>(at + (size >> 1)) << 8 | Read<uint8_t>(at + size - 1);
    }
    const uint64_t hash = Mix(Other ^ size, Mix(first ^ Other, second ^ seed));
    return static_cast<uint32_t>(hash ^ hash >> 32);
}

} // namespace Engine
