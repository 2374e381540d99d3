#pragma once
#include "Render/Surface.h"
#include "Scene/Component.h"
#include "Types/Vector.h"

namespace Roomfall {

// A room on the plan that the program opens with: lights up and fades by turns.
class Panel : public Component, public IUpdate {
public:
    Vector2 size; // in hundredths of the surface's height
    Color color;
    float phase = 0; // of its light, in seconds

    void Update() override;
    // Around the middle of the surface.
    void Draw(Surface& surface) const;

private:
    float _light = 0;
};
DESCRIBED(Panel)

} // namespace Roomfall
