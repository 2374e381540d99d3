#pragma once
#include "Types/Hash.h"

namespace Engine {

// A typed integer id: struct HeroId : Id<HeroId> { using Id::Id; };
template<class Self> struct Id {
    int32_t id = 0;

    constexpr Id() = default;
    constexpr explicit Id(int32_t id) : id(id) {}

    friend constexpr bool operator==(const Self& a, const Self& b) { return a.id == b.id; }
    uint32_t Hash() const { return HashNumber(id); }
};

template<class T>
concept TypedId = std::derived_from<T, Id<T>>;

} // namespace Engine
