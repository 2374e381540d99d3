#pragma once

namespace Kvd::Features::Arithmetics::Rules {

// Chance that depends on its seed alone and comes out the same on every machine.
struct RandomHelper {
    // Sums and products wrap.
    static constexpr int64_t CombineSeed(int64_t seed0, int64_t seed1) { return seed0 * 1231 ^ seed1 * 9547; }
    static constexpr int64_t CombineSeed(int64_t seed0, int64_t seed1, int64_t seed2) {
        return seed0 * 1123 ^ seed1 * 4643 ^ seed2 * 9337;
    }
    static constexpr int32_t CombineSeed(int32_t seed0, int32_t seed1) { return seed0 * 1249 ^ seed1 * 8537; }

    // The upper end never comes, but when both are equal.
    static int64_t Range(int64_t from, int64_t to, int64_t seed);

    // The item that the seed draws, each with its weight's part of the total, or nullptr.
    template<class Items, class Weight>
    static auto RollItem(const Items& items, int64_t seed, int64_t total, Weight weight) -> decltype(&*items.begin()) {
        int64_t rest = Range(0, total, seed);
        for (const auto& item : items) {
            rest -= weight(item);
            if (rest < 0) return &item;
        }
        return nullptr;
    }
};

} // namespace Kvd::Features::Arithmetics::Rules
