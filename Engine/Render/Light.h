#pragma once
#include "Render/Texture.h"
#include "Scene/Component.h"
#include "Types/Color.h"
#include "Types/Vector.h"

namespace Engine {

enum class LightType : int32_t { Spot, Directional, Point };
DESCRIBED(LightType)

enum class LightShadows : int32_t { None, Hard, Soft };
DESCRIBED(LightShadows)

// A light that is computed in every frame, such as the flash of a shot. It shines along its object's Z axis. The lamps
// of a room are "light" lines of its models.
class Light final : public Component {
public:
    LightType type = LightType::Point;
    Color color{1, 1, 1};
    float intensity = 1;
    float range = 10;                          // in metres
    float spotAngle = 30, innerSpotAngle = 20; // of the whole cone, in degrees
    Handle<Texture> cookie;                    // a picture that it projects
    float cookieSize = 10;                     // of a directional light, in metres

    // Is the light part of the scenery's colours already, as that of a room's lamps is? Pipelines that know baked
    // lights take their light away where something hides the lamp.
    bool isBaked = false;

    // Does it shine for a moment, as a shot does? It then brightens pale surfaces less.
    bool isFlash = false;

    LightShadows shadows = LightShadows::None;
    float shadowStrength = 1, shadowBias = 0.05f, shadowNormalBias = 0.4f, shadowNearPlane = 0.2f;

    // All that are active, in the order in which they were enabled.
    static const std::vector<Light*>& All();

    Vector3 Position() const;
    Vector3 Direction() const;

private:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(Light)

} // namespace Engine
