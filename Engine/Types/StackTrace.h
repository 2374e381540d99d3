#pragma once
#include "Types/String.h"

namespace Engine {

// A captured call stack. Capturing is cheap; symbols are resolved only for its text.
class StackTrace {
public:
    // Begins with the call that returns to this address: __builtin_return_address(0) is the call of the function that
    // asks.
    explicit StackTrace(const void* from);

    // A line for each call, innermost first, with the whole path of its file or the name:
    // Kvd::Waves::Update(float) (at Waves.cpp:42)
    String ToText(bool withPaths = true) const;

private:
    std::array<uintptr_t, 32> _calls;
    size_t _count = 0;
};

} // namespace Engine
