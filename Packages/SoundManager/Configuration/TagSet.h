#pragma once
#include "Types/List.h"

namespace Kvd::SoundManager {

// Distinct tags in the order of adding.
class TagSet {
public:
    TagSet() = default;
    explicit TagSet(const List<String>& tags) {
        for (const String& tag : tags) Add(tag);
    }

    // Trims the tag, and ignores an empty one.
    void Add(const String& tag) {
        const String trimmed = tag.Trim();
        if (!trimmed.IsNullOrEmpty() && !Contains(trimmed)) _set.push_back(trimmed);
    }
    // Returns whether it was there.
    bool Remove(const String& tag) { return std::erase(_set, tag) > 0; }
    void Clear() { _set.clear(); }

    bool Contains(const String& tag) const { return std::ranges::count(_set, tag) > 0; }
    int32_t Count() const { return _set.size(); }
    auto begin() const { return _set.begin(); }
    auto end() const { return _set.end(); }

private:
    std::vector<String> _set;
};

} // namespace Kvd::SoundManager
