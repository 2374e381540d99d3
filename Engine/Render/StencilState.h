#pragma once
#include "Types/Type.h"

namespace Engine {

enum class StencilCompare : uint8_t {
    Disabled,
    Never,
    Less,
    Equal,
    LessEqual,
    Greater,
    NotEqual,
    GreaterEqual,
    Always
};
DESCRIBED(StencilCompare)
enum class StencilOperation : uint8_t {
    Keep,
    Zero,
    Replace,
    Increment,
    Decrement,
    Invert,
    IncrementWrap,
    DecrementWrap
};
DESCRIBED(StencilOperation)

// A stencil test for front and back faces. Depth textures have a stencil, which is cleared to 0 with the depth.
struct StencilState {
    int32_t referenceValue = 0;
    uint8_t readMask = 255, writeMask = 255;
    StencilCompare compFunc = StencilCompare::Disabled;
    StencilOperation passOperation{}, failOperation{}, zFailOperation{};
};
DESCRIBED(StencilState)

} // namespace Engine
