#pragma once
#include "Core/Views/LinkedView.h"
#include "Types/Curve.h"

namespace Gameplay::VFXs {

// Scales its object by the scale of the effect's entity, or by that which a damage zone gives it.
class VfxScaleConfigurationView final : public LinkedView<VfxEntity> {
public:
    Curve scaleDependency; // without keys the object takes the scale as it is

    void Setup(float scale);

private:
    void PostActivate() override;
    void Draw() override;

    float _scale = 0;
};
DESCRIBED(VfxScaleConfigurationView)

} // namespace Gameplay::VFXs
