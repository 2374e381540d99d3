#pragma once
#include "Types/Exception.h"

namespace Kvd::Meta {

// Counts the depth of nested calls, so that records that contain themselves throw instead of overflowing the stack.
class Nesting {
public:
    explicit Nesting(int32_t& depth) : _depth(depth) {
        if (_depth >= 64) throw InvalidOperationException("Records are nested too deep.");
        _depth++;
    }
    ~Nesting() { _depth--; }
    Nesting(const Nesting&) = delete;
    Nesting& operator=(const Nesting&) = delete;

private:
    int32_t& _depth;
};

} // namespace Kvd::Meta
