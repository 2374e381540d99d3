#include "Bots/Movement/PveBotNavigation.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(PveBotNavigation, BASE(Component) FIELDS(_navMeshObstacle))

} // namespace Gameplay
