#include "Core/Components/Vfx.h"
#include "Core/Views/LinkedView.h"
#include "Particles/ParticleSystem.h"
#include "Types/Describe.h"

// The streak of a shot is one particle, whose start values are set before the effect plays.
namespace Kvd::Features::Gameplay::Vfx::Presentation::Tracers {

class VfxBaseTracerView : public LinkedView<VfxEntity> {
public:
    void Activate() final {
        if (!entity().Has<Components::TracerComponent>()) return;
        const auto& [start, end] = entity().Get<Components::TracerComponent>();
        if (auto* system = Object().GetComponent<ParticleSystem>()) Setup(*system, Distance(start, end));
    }

protected:
    virtual void Setup(ParticleSystem& system, float distance) = 0;
};

// A short streak that flies from the start and dies at the end.
struct VfxFlyingTracerView final : VfxBaseTracerView {
    float speed = 1, length = 1, width = 0.1f;

    void Setup(ParticleSystem& system, float distance) override {
        system.startSize = Vector3{width, length, width};
        system.startLifetime = speed > 0 ? distance / speed : 0;
        system.startSpeed = speed;
    }
};
DESCRIBED(VfxFlyingTracerView)
DESCRIBE(VfxFlyingTracerView, BASE(Component) FIELDS(speed, length, width))

// A line over the whole distance.
struct VfxSimpleLineTracerView final : VfxBaseTracerView {
    void Setup(ParticleSystem& system, float distance) override {
        system.startSize.min.y = system.startSize.max.y = distance;
    }
};
DESCRIBED(VfxSimpleLineTracerView)
DESCRIBE(VfxSimpleLineTracerView, BASE(Component))

// A line that stays for as long as a segment takes to sweep along it. Each use takes the next colour. Not used by the
// game.
class VfxUvTracerView final : public VfxBaseTracerView {
public:
    float speed = 1, length = 1, width = 0.1f, additionalLifeTime = 0;
    List<Color> colors;

private:
    void Setup(ParticleSystem& system, float distance) override {
        system.startSize = Vector3{width, distance, length};
        system.startLifetime = (speed > 0 ? (length + distance) / speed : 0) + additionalLifeTime;
        if (colors.IsEmpty()) return;
        if (_colorIndex >= colors.Count()) _colorIndex = 0;
        system.startColor = colors[_colorIndex++];
    }

    int32_t _colorIndex = 0;
};
DESCRIBED(VfxUvTracerView)
DESCRIBE(VfxUvTracerView, BASE(Component) FIELDS(speed, length, width, additionalLifeTime, colors))

} // namespace Kvd::Features::Gameplay::Vfx::Presentation::Tracers

namespace Gameplay::VFXs {

// Shapes the particle system of its object by a distance, when a clip asks for it. Not used by the game.
struct TracerController final : Component {
    float speed = 1;
    int32_t mode = 0; // 1 stretches the particle; any other lets it fly

    void Setup(float distance) {
        ParticleSystem& system = Object().RequireComponent<ParticleSystem>();
        system.Stop();
        if (mode == 1) {
            system.startSize.min.y = system.startSize.max.y = distance / 2;
        } else {
            system.startLifetime = speed > 0 ? distance / speed : 0;
            system.startSpeed = speed;
        }
    }
    void SetupWithColor(float distance, Color color) {
        Setup(distance);
        Object().RequireComponent<ParticleSystem>().startColor = color;
    }
};
DESCRIBED(TracerController)
DESCRIBE(TracerController, BASE(Component) FIELDS(speed, mode) ACTIONS(Setup))

} // namespace Gameplay::VFXs
