#pragma once
#include "Scene/Component.h"
#include "Types/Color.h"
#include "Types/Curve.h"

namespace Kvd::Features::MysteryBox {

// Fades a colour of its object to each new one that it is given: a parameter of the renderer's material, or else the
// colour of the image.
class MaterialColorAnimator final : public Component, public IUpdate {
public:
    Curve curve; // only the times of its first and last key count; without keys the fade takes 0.2 s
    String shaderParameterName;

    // The first colour is shown at once.
    void SetColor(const Color& color);

private:
    void Update() override;

    std::optional<Color> _from, _to, _current;
    float _time = 0; // in seconds
};
DESCRIBED(MaterialColorAnimator)

} // namespace Kvd::Features::MysteryBox
