#pragma once
#include "Core/Views/DeathViews.h"
#include "Core/Views/ViewParts.h"
#include "Models/Figure.h"
#include "Scene/Component.h"
#include "Scene/SceneObject.h"

// Effects on all figures below the root of a view.
namespace Gameplay::VFXs {

// Calls it for each figure of a view, also for pieces that have come off.
template<class F> void ForEachFigure(const SceneObject& view, F call) {
    if (const auto* cache = view.GetComponent<ViewRenderers>()) {
        for (const Handle<Renderer>& renderer : cache->renderers)
            if (Figure* figure = renderer ? renderer->As<Figure>() : nullptr) call(*figure);
    } else {
        for (Figure* figure : view.GetComponentsInChildren<Figure>(true)) call(*figure);
    }
}

// Burns the figures away.
class DeathDissolveEffect final : public Component, public IDeathDissolveEffect, public IUpdate {
public:
    float delay = 1, duration = 1; // seconds

    void Init(float delay, float duration) override;
    void Play() override { _age = 0; }

private:
    void OnDisable() override { Init(delay, duration); }
    void Update() override;
    void Show(float amount) const;

    std::optional<float> _age; // while it plays
};
DESCRIBED(DeathDissolveEffect)

// Flashes the figures white when they are hit.
class HitFlash final : public Component, public ILateUpdate {
public:
    float strength = 0.75f;    // from 0 to 1
    float bossStrength = 0.4f; // of bosses, who are shot at for long and must show what they wind up for
    float fullDistance = 3;    // metres from the hero; nearer figures flash less
    float duration = 0.12f;    // seconds
    float rest = 0.25f;        // seconds after a flash in which none starts, so that rapid fire doesn't hide the figure

    // Several figures within arm's reach fill the picture, and may flash one after the other: so those flash less.
    void Play(bool isBoss, float distance) {
        if (_timeLeft > -rest) return;
        _timeLeft = duration;
        _peak = (isBoss ? bossStrength : strength) * std::min(distance / fullDistance, 1.0f);
    }

private:
    void OnDisable() override;
    void LateUpdate() override;
    void Show(float amount);

    float _timeLeft = std::numeric_limits<float>::lowest(), _peak = 0, _shown = 0;
};
DESCRIBED(HitFlash)

} // namespace Gameplay::VFXs
