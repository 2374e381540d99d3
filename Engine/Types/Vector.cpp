#include "Types/Vector.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Vector2, FIELDS(x, y))
DESCRIBE(Vector3, FIELDS(x, y, z))
DESCRIBE(Vector4, FIELDS(x, y, z, w))

} // namespace Engine
