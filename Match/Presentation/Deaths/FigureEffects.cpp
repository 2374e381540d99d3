#include "Presentation/Deaths/FigureEffects.h"

#include "Models/Figure.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay::VFXs {

DESCRIBE(DeathDissolveEffect, BASE(Component) FIELDS(delay, duration))
DESCRIBE(HitFlash, BASE(Component) FIELDS(strength, bossStrength, fullDistance, duration, rest))

void DeathDissolveEffect::Init(float delay, float duration) {
    this->delay = delay;
    this->duration = duration;
    _age.reset();
    Show(0);
}

void DeathDissolveEffect::Update() {
    if (!_age) return;
    const float time = (*_age += Application::Get().GetTime().delta) - delay;
    if (time < 0) return;
    Show(time < duration ? time / duration : 1);
    if (time >= duration) _age.reset();
}

void DeathDissolveEffect::Show(float amount) const {
    ForEachFigure(Object(), [&](Figure& figure) { figure.dissolve = amount; });
}

void HitFlash::OnDisable() {
    _timeLeft = -rest;
    Show(0);
}

void HitFlash::LateUpdate() {
    Show(_timeLeft > 0 ? _peak * _timeLeft / duration : 0);
    if (_timeLeft > -rest) _timeLeft -= Application::Get().GetTime().delta;
}

void HitFlash::Show(float amount) {
    if (std::exchange(_shown, amount) == amount) return;
    ForEachFigure(Object(), [&](Figure& figure) { figure.flash = amount; });
}

} // namespace Gameplay::VFXs
