#pragma once
#include "Types/Color.h"
#include "Types/Random.h"

namespace Engine {

// A range from which values are picked at random. In content, one value stands for both ends.
template<class T> struct Between {
    T min{}, max{};

    Between() = default;
    Between(T both) : min(both), max(both) {}
    Between(T min, T max) : min(min), max(max) {}

    T Pick() const {
        if (min == max) return min;
        if constexpr (std::same_as<T, Color>)
            return Lerp(min, max, Random::Value());
        else
            return min + (max - min) * Random::Value();
    }
};
DESCRIBED(Between<float>)
DESCRIBED(Between<Vector3>)
DESCRIBED(Between<Color>)

} // namespace Engine
