#pragma once
#include "Types/Map.h"
#include "Types/Ray.h"

namespace Gameplay::AI {

// Remembers which targets a bot can see, with the hit of the ray that saw each. Not used by the game.
class FieldOfView {
public:
    void ClearVisibleTargets() { _targets.Clear(); }
    void AddVisibleTarget(uint32_t targetId, const RaycastHit& hit) { _targets.Set(targetId, hit); }
    // Returns nullptr for a target that is not seen.
    const RaycastHit* CanSeeTarget(uint32_t targetId) const { return _targets.Find(targetId); }

private:
    Map<uint32_t, RaycastHit> _targets;
};

} // namespace Gameplay::AI
