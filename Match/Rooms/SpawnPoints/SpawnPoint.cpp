#include "Rooms/SpawnPoints/SpawnPoint.h"

#include "Records/Scenarios.h"
#include "Rooms/Level/LevelGeneratorUtils.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(SpawnPoint, BASE(Component) FIELDS(_tags, _requireNavmeshPath))
DESCRIBE(TestSpawnPoints, BASE(Component) FIELDS(spawnPoints, staticSpawnPoints))

void SpawnPoint::Awake() { _tagsSet = Kvd::Features::Gameplay::LevelGenerator::ParseCommaSeparatedString(_tags); }

bool SpawnPoint::FitsPointTags(const SpawnRef& spawn) const {
    if (spawn.GetPointTags().IsEmpty()) return _tagsSet.IsEmpty();
    return spawn.GetPointTagAll() ||
           std::ranges::any_of(spawn.GetPointTags(), [this](const String& tag) { return ContainsTag(tag); });
}

void SpawnPoint::SetBusy() { _busyStartedAt = Application::Get().GetTime().scaled; }

bool SpawnPoint::IsAvailable(int32_t agentIndex) const {
    const bool isBusy = _busyStartedAt && Application::Get().GetTime().scaled - *_busyStartedAt < BusyDuration;
    return IsReachable(agentIndex) && !isBusy && !_inDeathZone;
}

} // namespace Gameplay
