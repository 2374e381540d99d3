#pragma once
#include "Records/Forward/Rooms.h"
#include "Scene/SceneObject.h"

#include <bitset>

namespace Gameplay {

// Marks a place where a bot may appear. Tagged points are also used for hazards and interactive objects.
struct SpawnPoint final : Component {
    static constexpr double BusyDuration = 2; // seconds of game time after a use

    Vector3 position() const { return Object().transform.position(); }
    bool ContainsTag(const String& tag) const { return _tagsSet.Contains(tag); }
    // Returns whether the spawn's point tags allow this point. A spawn without tags uses only points without tags.
    bool FitsPointTags(const SpawnRef& spawn) const;

    void SetReachable(bool isReachable, int32_t agentIndex) { _reachableMask.set(agentIndex, isReachable); }
    bool IsReachable(int32_t agentIndex) const { return _reachableMask.test(agentIndex); }
    bool Unreachable() const { return _reachableMask.none(); }

    void SetBusy();
    // Whether the hero or a bot stands too near.
    void SetInDeathZone(bool value) { _inDeathZone = value; }
    bool IsAvailable(int32_t agentIndex) const;

    String _tags;                    // comma-separated
    bool _requireNavmeshPath = true; // off for points that only flying bots use

protected:
    void Awake() override;

private:
    Set<String> _tagsSet;
    std::bitset<32> _reachableMask; // by navigation agent type
    std::optional<double> _busyStartedAt;
    bool _inDeathZone = false;
};
DESCRIBED(SpawnPoint)

// The points at which a test map shows its bots.
struct TestSpawnPoints final : Component {
    List<Handle<SpawnPoint>> spawnPoints, staticSpawnPoints;
};
DESCRIBED(TestSpawnPoints)

} // namespace Gameplay
