#include "Types/Gradient.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(GradientColorKey, FIELDS(color, time))
DESCRIBE(GradientAlphaKey, FIELDS(alpha, time))
DESCRIBE(Gradient, FIELDS(colorKeys, alphaKeys))

// The keys around a time, and how far it is from the first to the second. There must be a key.
template<class K> static std::tuple<const K&, const K&, float> Around(const List<K>& keys, float time) {
    const K* next = std::ranges::upper_bound(keys, time, {}, &K::time);
    if (next == keys.begin()) return {*next, *next, 0};
    const K& from = next[-1];
    if (next == keys.end()) return {from, from, 0};
    return {from, *next, (time - from.time) / (next->time - from.time)};
}

Color Gradient::Evaluate(float time) const {
    Color color{1, 1, 1};
    if (colorKeys.Count() > 0) {
        const auto [from, to, part] = Around(colorKeys, time);
        color = Lerp(from.color, to.color, part);
    }
    if (alphaKeys.Count() > 0) {
        const auto [from, to, part] = Around(alphaKeys, time);
        color.a = std::lerp(from.alpha, to.alpha, part);
    }
    return color;
}

} // namespace Engine
