#pragma once
#include "Types/String.h"

namespace Engine {

// A typed string id: struct SoundId : TextId<SoundId> { using TextId::TextId; };
template<class Self> struct TextId {
    String id;

    TextId() = default;
    explicit TextId(String id) : id(std::move(id)) {}

    // Neither an absent nor an empty text names anything; still, the two are not equal.
    bool IsEmpty() const { return id.IsNullOrEmpty(); }
    operator const String&() const { return id; }

    friend bool operator==(const Self& a, const Self& b) { return a.id == b.id; }
    uint32_t Hash() const { return id.Hash(); }
};

template<class T>
concept TypedText = std::derived_from<T, TextId<T>>;

} // namespace Engine
