#pragma once
#include "Scene/Component.h"
#include "Types/Color.h"
#include "Types/Vector.h"

namespace Engine {

// Changes the colours of the whole picture while it is active. A quality without post-processing ignores it.
class PostProcessVolume final : public Component {
public:
    float weight = 1;     // from 0, no effect, to 1
    float saturation = 1; // 0 is black and white
    Color filter{1, 1, 1};

    // Returns the product of all active volumes: the colour filter in x, y and z, and the saturation in w.
    static Vector4 Blend();

private:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(PostProcessVolume)

} // namespace Engine
