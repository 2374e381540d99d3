#include "Navigation/NavMeshModifierVolume.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(NavMeshModifierVolume, BASE(Component) FIELDS(center, size))

} // namespace Engine
