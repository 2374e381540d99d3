#pragma once
#include "Types/Rect.h"

namespace Engine {

// A few rectangles of whole pixels that together cover all that was added.
class Areas {
public:
    Areas() = default;
    explicit Areas(const Rect& area) { Add(area); }

    void Add(const Rect& area);
    void Add(const Areas& others) {
        for (const Rect& area : others._all) Add(area);
    }

    bool IsEmpty() const { return _all.empty(); }
    // Returns how many pixels they have. Those that overlap count twice.
    float Size() const;
    // Returns the rectangle around all of them.
    Rect Bounds() const;

    auto begin() const { return _all.begin(); }
    auto end() const { return _all.end(); }

private:
    std::vector<Rect> _all;
};

} // namespace Engine
