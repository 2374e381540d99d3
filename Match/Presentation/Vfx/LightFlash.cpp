#include "Render/Light.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay::VFXs {

// Lights up the light of its object whenever that is activated, and lets it fade.
class LightFlash final : public Component, public ILateUpdate {
public:
    float intensity = 2;
    float duration = 0.1f; // seconds

private:
    void OnEnable() override { _age = 0; }
    void LateUpdate() override {
        Light* light = Object().GetComponent<Light>();
        if (!light) return;
        const float remaining = duration > 0 ? std::max(1 - _age / duration, 0.0f) : 0;
        light->intensity = intensity * remaining * remaining;
        light->enabled(remaining > 0);
        _age += Application::Get().GetTime().delta;
    }

    float _age = 0;
};
DESCRIBED(LightFlash)
DESCRIBE(LightFlash, BASE(Component) FIELDS(intensity, duration))

} // namespace Gameplay::VFXs
