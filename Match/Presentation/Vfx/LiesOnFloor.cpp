#include "Core/NavMeshInfo.h"
#include "Navigation/Navigation.h"
#include "Physics/Casts.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::VFXs {

// Keeps its object flat on the floor below its parent, an effect that may have burst in the air, on top of a prop or at
// a wall.
struct LiesOnFloor final : Component, ILateUpdate {
    float lift = 0; // metres above the floor

    void LateUpdate() override {
        const Vector3 effect = Object().Parent()->transform.position();
        if (std::exchange(_effect, effect) != effect) _place = FindFloor(effect) + Vector3{0, lift, 0};
        Object().transform.position(_place);
        Object().transform.rotation(Quaternion::Euler({90, 0, 0}));
    }

private:
    // Broad bots walk on the floor, on stairs and galleries, but never on top of a prop.
    static Vector3 FindFloor(Vector3 effect) {
        constexpr float reach = 5, propSize = 2.5f, relief = 0.2f; // metres
        constexpr int32_t floors = Common::NavMeshInfo::AreaMasks[2];
        std::vector<RaycastHit> hits;
        Physics::RaycastAll({effect + Vector3{0, relief, 0}, {0, -1, 0}}, reach, Common::LayerConsts::MoveMask, hits);
        for (const RaycastHit& hit : hits) {
            const auto floor = Navigation::Sample(hit.point, propSize, floors);
            if (floor && std::abs(floor->y - hit.point.y) < relief) return hit.point;
        }
        return effect;
    }

    std::optional<Vector3> _effect;
    Vector3 _place;
};
DESCRIBED(LiesOnFloor)
DESCRIBE(LiesOnFloor, BASE(Component) FIELDS(lift))

} // namespace Gameplay::VFXs
