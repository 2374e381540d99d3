#pragma once
#include "Types/Hash.h"

namespace Engine {

// A bit set of a context's component kinds.
class ComponentSet {
public:
    static constexpr int32_t MaxKinds = 320;

    constexpr bool Has(int32_t kind) const { return _bits[kind / 64] >> kind % 64 & 1; }
    constexpr void Add(int32_t kind) { _bits[kind / 64] |= Bit(kind); }
    constexpr void Remove(int32_t kind) { _bits[kind / 64] &= ~Bit(kind); }

    constexpr bool HasAll(const ComponentSet& others) const {
        uint64_t missing = 0;
        for (size_t i = 0; i < Words; i++) missing |= others._bits[i] & ~_bits[i];
        return !missing;
    }
    constexpr bool HasAny(const ComponentSet& others) const {
        uint64_t common = 0;
        for (size_t i = 0; i < Words; i++) common |= others._bits[i] & _bits[i];
        return common;
    }
    constexpr bool IsEmpty() const { return *this == ComponentSet(); }

    template<class F> void ForEach(F call) const {
        for (size_t i = 0; i < Words; i++)
            for (uint64_t bits = _bits[i]; bits; bits &= bits - 1)
                call(static_cast<int32_t>(i * 64) + std::countr_zero(bits));
    }

    friend constexpr bool operator==(const ComponentSet&, const ComponentSet&) = default;
    uint32_t Hash() const {
        uint32_t hash = 0;
        for (const uint64_t bits : _bits) hash = HashCombine(hash, HashNumber(bits));
        return hash;
    }

private:
    static constexpr size_t Words = MaxKinds / 64;
    static constexpr uint64_t Bit(int32_t kind) { return uint64_t{1} << kind % 64; }

    uint64_t _bits[Words]{};
};

} // namespace Engine
