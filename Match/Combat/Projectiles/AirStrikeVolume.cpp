#include "Combat/Projectiles/AirStrikeVolume.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(AirStrikeVolume, BASE(Component) FIELDS(_boxMinTransform, _boxMaxTransform))

} // namespace Gameplay
