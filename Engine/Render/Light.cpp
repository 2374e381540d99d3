#include "Render/Light.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(LightType, VALUES(Spot, Directional, Point))
DESCRIBE(LightShadows, VALUES(None, Hard, Soft))
DESCRIBE(Light, BASE(Component) FIELDS(type, color, intensity, range, spotAngle, innerSpotAngle, cookie, cookieSize)
                    FIELDS(isBaked, isFlash, shadows, shadowStrength, shadowBias, shadowNormalBias, shadowNearPlane))

static std::vector<Light*> activeLights;

const std::vector<Light*>& Light::All() { return activeLights; }
void Light::OnEnable() { activeLights.push_back(this); }
void Light::OnDisable() { std::erase(activeLights, this); }

Vector3 Light::Position() const { return Object().transform.position(); }
Vector3 Light::Direction() const { return Normalize(Object().transform.LocalToWorld().Column(2)); }

} // namespace Engine
