#pragma once
#include "Navigation/NavMeshObstacle.h"

namespace Gameplay {

// The obstacle that the paths of other bots avoid while this walking bot stands still. Stands on a child of the bot.
struct PveBotNavigation final : Component {
    Handle<NavMeshObstacle> _navMeshObstacle;

    // The template's radius, which suits a bot of the default size.
    float DefaultObstacleRadius() const { return _defaultObstacleRadius; }
    void ObstacleZoneActive(bool value) { _navMeshObstacle->enabled(value); }
    void ObstacleZoneRadius(float value) { _navMeshObstacle->radius = value; }

private:
    void Awake() override { _defaultObstacleRadius = _navMeshObstacle->radius; }

    float _defaultObstacleRadius = 0;
};
DESCRIBED(PveBotNavigation)

} // namespace Gameplay
