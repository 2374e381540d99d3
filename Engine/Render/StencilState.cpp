#include "Render/StencilState.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(StencilCompare, VALUES(Disabled, Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always))
DESCRIBE(StencilOperation, VALUES(Keep, Zero, Replace, Increment, Decrement, Invert, IncrementWrap, DecrementWrap))
DESCRIBE(
    StencilState, FIELDS(referenceValue, readMask, writeMask, compFunc, passOperation, failOperation, zFailOperation))

} // namespace Engine
