#include "Core/Components/Vfx.h"
#include "Mathematics/MathUtil.h"
#include "Presentation/Vfx/VfxGenericView.h"
#include "Types/Describe.h"
#include "Types/Random.h"
#include "Types/Rotations.h"

namespace Kvd::Features::Gameplay::Vfx::Presentation::Conditions {

// Leaves out some, at random.
struct VfxPlayChanceCondition final : Component, IVfxPlayCondition {
    float spawnChance = 100; // the percentage of effects that are left out: 100 never plays

    bool CanPlay() override { return Random::Value() * MathUtil::CoefToPercent > spawnChance; }
};
DESCRIBED(VfxPlayChanceCondition)
DESCRIBE(VfxPlayChanceCondition, BASE(Component) FIELDS(spawnChance))

// Leaves out a tracer that runs too far from where the hero aims, as at point-blank range.
struct VfxPlayVisibleAngleCondition final : LinkedView<VfxEntity>, IVfxPlayCondition {
    float visibleAngle = 45; // degrees

    bool CanPlay() override {
        using namespace Components;
        if (!entity().Has<TracerComponent>() || !entity().Has<AimDirectionComponent>()) return true;
        const auto& [start, end] = entity().Get<TracerComponent>();
        return AngleBetween(end - start, entity().Get<AimDirectionComponent>().direction) <= visibleAngle;
    }
};
DESCRIBED(VfxPlayVisibleAngleCondition)
DESCRIBE(VfxPlayVisibleAngleCondition, BASE(Component) FIELDS(visibleAngle))

} // namespace Kvd::Features::Gameplay::Vfx::Presentation::Conditions
