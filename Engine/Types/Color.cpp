#include "Types/Color.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Color, FIELDS(r, g, b, a))

} // namespace Engine
