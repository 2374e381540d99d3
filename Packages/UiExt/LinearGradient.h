#pragma once
#include "Types/Gradient.h"
#include "Ui/Graphic.h"

namespace Kvd::UiExt {

// Colours the graphic of its object with a gradient that runs across the rectangle; the graphic's own colour tints it.
class LinearGradient final : public Component, public IMeshEffect {
public:
    // Its direction, in degrees from 0 to below 360: 0 is to the right, 90 up.
    float angle() const { return _angle; }
    void angle(float value);
    const Gradient& gradient() const { return _gradient; }
    void gradient(const Gradient& value);

private:
    void OnEnable() override { MarkGraphic(); }
    void OnDisable() override { MarkGraphic(); }
    void ModifyMesh(GraphicMesh& mesh) override;
    void MarkGraphic() const;

    float _angle = 0;
    Gradient _gradient;
};
DESCRIBED(LinearGradient)

} // namespace Kvd::UiExt
