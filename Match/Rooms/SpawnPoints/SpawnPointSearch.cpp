#include "Rooms/SpawnPoints/SpawnPointSearch.h"

#include "Diagnostics/Log.h"
#include "Physics/Casts.h"
#include "Render/Camera.h"
#include "Types/Random.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

String GetVisibilityName(const SpawnRef& spawn) {
    return TypeOf<Visibility>().NameOf(static_cast<int64_t>(spawn.visibility));
}

SpawnPointSearch::SpawnPointSearch(const SpawnData& request, std::vector<SpawnPoint*> candidates,
    const ScenarioCommonConfigRef& config, const Camera* camera)
    : _spawn(*request.SpawnRef), _wanted(request.BotsToSpawn), _agentIndex(request.AgentIndex), _config(config),
      _camera(camera), _candidates(std::move(candidates)) {
    std::erase_if(_candidates, [this](const SpawnPoint* point) {
        return !point->FitsPointTags(_spawn) || (_agentIndex != 0 && !point->IsReachable(_agentIndex));
    });
}

bool SpawnPointSearch::SearchInZone(const ISpawnZone& zone, Visibility visibility) {
    if (!CanTest(visibility)) return false;
    std::vector<SpawnPoint*> points;
    for (SpawnPoint* point : _candidates)
        if (point->IsAvailable(_agentIndex) && zone.Contains(point->position()) && Matches(*point, visibility) &&
            std::ranges::count(_found, point) == 0)
            points.push_back(point);
    PickAtRandom(std::move(points));
    return FoundCount() >= _wanted;
}

template<class ZoneAt> bool SpawnPointSearch::SearchInSteps(const char* stepName, ZoneAt zoneAt) {
    for (int32_t step = 0; step <= _config.extensionSteps; step++) {
        const auto zone = zoneAt(step == 0 ? 0 : static_cast<float>(step) / _config.extensionSteps);
        if (SearchInZone(zone, _spawn.visibility)) return true;
        LOG(Debug, "Found [{0}/{1}] points at {2} {3}, continuing...", FoundCount(), _wanted, stepName, step);
        if (!_spawn.preferInitialZoneSize) continue;
        if (SearchInZone(zone, Visibility::All)) return true;
        LOG(Debug, "Found [{0}/{1}] points at {2} {3} after ignoring visibility, continuing...", FoundCount(), _wanted,
            stepName, step);
    }
    return false;
}

void SpawnPointSearch::SearchOnSide(const LevelDataComponent& level, Vector3 heroPosition) {
    const auto zoneAt = [&](float fraction) {
        // The box grows upwards and downwards alike.
        const float height = std::lerp(_spawn.GetHeight(), _config.heightLimit, fraction);
        const EdgeZoneSize size = {std::lerp(_spawn.GetWidth(), _config.widthLimit, fraction),
            std::lerp(_spawn.GetLength(), _config.lengthLimit, fraction), height,
            _spawn.GetHeightShift() + (_spawn.GetHeight() - height) / 2};
        return CalculateSideSpawnBounds(level, _spawn, size, heroPosition);
    };
    if (!SearchInSteps("step", zoneAt)) SearchInMaxedZone(zoneAt(1));
}

void SpawnPointSearch::SearchAtPlayer(Vector3 heroPosition, float heroYaw) {
    const auto zoneAt = [&](float radiusFraction, float angleFraction) {
        return SpawnZonePlayer(heroPosition, heroYaw + _spawn.GetRotation(),
            std::lerp(_spawn.GetMinRadius(), _config.minRadiusLimit, radiusFraction),
            std::lerp(_spawn.GetMaxRadius(), _config.maxRadiusLimit, radiusFraction),
            std::lerp(_spawn.GetAngle(), _config.angleLimit, angleFraction));
    };
    if (SearchInSteps("radius changing step", [&](float fraction) { return zoneAt(fraction, 0); })) return;
    LOG(Debug, "Got [{0}/{1}] points after all radius changing step(s)", FoundCount(), _wanted);
    if (SearchInSteps("angle changing step", [&](float fraction) { return zoneAt(1, fraction); })) return;
    SearchInMaxedZone(zoneAt(1, 1));
}

void SpawnPointSearch::SearchInMaxedZone(const ISpawnZone& zone) {
    const bool isEnough = SearchInZone(zone, Visibility::All);
    LOG(Debug, "Got [{0}/{1}] points after ignoring visibility in maxed zone", FoundCount(), _wanted);
    if (!isEnough)
        LOG(Warn, "Got [{0}/{1}] points after all steps, agentIndex: {2}", FoundCount(), _wanted, _agentIndex);
}

void SpawnPointSearch::SearchInPredefined(const std::vector<const ISpawnZone*>& zones) {
    std::vector<SpawnPoint*> points;
    for (const ISpawnZone* zone : zones)
        for (SpawnPoint* point : _candidates)
            if (zone->Contains(point->position()) && std::ranges::count(points, point) == 0) points.push_back(point);
    const auto count = static_cast<int32_t>(points.size());
    if (count < _wanted) LOG(Error, "Found less points than required, found = {0}, required = {1} ", count, _wanted);
    if (!CanTest(_spawn.visibility)) return;
    for (int32_t index = count - 1; index >= 0 && std::ssize(points) > _wanted; index--)
        if (!Matches(*points[index], _spawn.visibility)) points.erase(points.begin() + index);
    if (count < _wanted && _spawn.visibility != Visibility::All) {
        LOG(Warn, "Found less points with visibility = {0} than required, found = {1}, required = {2} ",
            GetVisibilityName(_spawn), count, _wanted);
        LOG(Warn, "Got [{0}/{1}] points after all steps, agentIndex: {2}", count, _wanted, _agentIndex);
    }
    PickAtRandom(std::move(points));
}

bool SpawnPointSearch::CanTest(Visibility visibility) const {
    if (visibility == Visibility::All || _camera) return true;
    LOG(Warn, "There is no environment camera, cannot spawn from player");
    return false;
}

bool SpawnPointSearch::Matches(const SpawnPoint& point, Visibility visibility) const {
    if (visibility == Visibility::All) return true;
    constexpr Vector3 mobBodyCenterShift = {0, 1.8f, 0};
    const Vector3 body = point.position() + mobBodyCenterShift, view = _camera->WorldToViewport(body);
    const bool isSeen =
        view.x >= 0 && view.x <= 1 && view.y >= 0 && view.y <= 1 && view.z > 0 &&
        !Physics::Linecast(_camera->Object().transform.position(), body, Common::LayerConsts::MoveShootColliderMask)
             .collider;
    return isSeen == (visibility == Visibility::Visible);
}

void SpawnPointSearch::PickAtRandom(std::vector<SpawnPoint*> points) {
    while (FoundCount() < _wanted && !points.empty()) {
        const auto picked = points.begin() + Random::Range(0, static_cast<int32_t>(points.size()));
        _found.push_back(*picked);
        points.erase(picked);
    }
}

} // namespace Gameplay
