#include "Combat/Projectiles/AirStrikeVolume.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(AirStrikeVolume, BASE(Component) FIELDS(boxMinTransform, boxMaxTransform))

} // namespace Gameplay
