#pragma once
#include "Rooms/Director/SpawnData.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Rooms/SpawnPoints/SpawnZones.h"

namespace Gameplay {

// Names the spawn's visibility for log messages.
String GetVisibilityName(const SpawnRef& spawn);

// Gathers the spawn points for one request. A zone with too few points grows in steps up to the configured limits, and
// at last the visibility is ignored. A shortage is logged, never thrown.
class SpawnPointSearch {
public:
    // `camera` is the hero's, or nullptr.
    SpawnPointSearch(const SpawnData& request, std::vector<SpawnPoint*> candidates,
        const ScenarioCommonConfigRef& config, const Camera* camera);

    // Returns whether enough points have been found.
    bool SearchInZone(const ISpawnZone& zone, Visibility visibility);
    void SearchOnSide(const LevelDataComponent& level, Vector3 heroPosition);
    void SearchAtPlayer(Vector3 heroPosition, float heroYaw);
    // Ignores whether points are available. The visibility only thins out a surplus.
    void SearchInPredefined(const std::vector<const ISpawnZone*>& zones);

    // The points that were found, at most as many as were requested.
    const std::vector<SpawnPoint*>& Found() const { return _found; }

private:
    // Searches the zone of each fraction from 0 to 1. Returns whether enough points have been found.
    template<class ZoneAt> bool SearchInSteps(const char* stepName, ZoneAt zoneAt);
    void SearchInMaxedZone(const ISpawnZone& zone);
    bool CanTest(Visibility visibility) const;
    bool Matches(const SpawnPoint& point, Visibility visibility) const;
    void PickAtRandom(std::vector<SpawnPoint*> points);
    int32_t FoundCount() const { return static_cast<int32_t>(_found.size()); }

    const SpawnRef& _spawn;
    const int32_t _wanted, _agentIndex;
    const ScenarioCommonConfigRef& _config;
    const Camera* const _camera;
    std::vector<SpawnPoint*> _candidates, _found;
};

} // namespace Gameplay
