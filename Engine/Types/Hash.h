#pragma once

namespace Engine {

// Mixes 64 bits so that every input bit reaches every output bit.
inline uint32_t HashNumber(uint64_t number) {
    const unsigned __int128 product =
        static_cast<unsigned __int128>(number ^ 0x9E3779B97F4A7C15ull) * 0xA0761D6478BD642Full;
    return static_cast<uint32_t>(static_cast<uint64_t>(product) ^ static_cast<uint64_t>(product >> 64));
}

inline uint32_t HashCombine(uint32_t first, uint32_t second) { return HashNumber(uint64_t{first} << 32 | second); }

// A fast hash of bytes, the same in every run. Not for secrets, and not proof against chosen keys.
uint32_t HashBytes(std::string_view bytes);

// The hash function of Map and Set. A custom key type provides a member Hash().
template<class T> struct Hasher {
    uint32_t operator()(const T& key) const {
        if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            return HashNumber(static_cast<uint64_t>(key));
        else
            return key.Hash();
    }
};

template<class T> struct Hasher<T*> {
    uint32_t operator()(const T* key) const { return HashNumber(reinterpret_cast<uintptr_t>(key)); }
};

template<class T> struct Hasher<std::shared_ptr<T>> {
    uint32_t operator()(const std::shared_ptr<T>& key) const { return Hasher<T*>()(key.get()); }
};

} // namespace Engine
