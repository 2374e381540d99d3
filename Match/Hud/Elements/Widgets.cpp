#include "Hud/Elements/Widgets.h"

#include "Hud/Elements/ActionButtonWithTapDuration.h"
#include "Render/Sprite.h"
#include "Scene/Assets.h"

namespace Gameplay::HUD {

DESCRIBE(TimedFade, BASE(Component) FIELDS(alphaAnimation, scaleAnimation, volume, effectDuration, restarts))
DESCRIBE(HealthSlider, BASE(Component) FIELDS(fill, echo, icon, healthChangingAnimationSpeed))
DESCRIBE(ActionButtonWithTapDuration, BASE(Component) FIELDS(longTapDuration))

// Writes the name of a key, which is the same in all languages, into its label.
struct KeyName final : Component {
    void Start() override { Object().GetComponent<Label>()->text(key); }

    String key;
};
DESCRIBED(KeyName)
DESCRIBE(KeyName, BASE(Component) FIELDS(key))

Handle<Sprite> LoadSprite(const String& path) {
    return path.IsNullOrEmpty() ? nullptr : &Application::Get().GetAssets().Get<Sprite>(path);
}

String FormatMinutes(int32_t seconds) { return Format("{0:00}:{1:00}", seconds / 60, seconds % 60); }

void TimedFade::Play() {
    if (IsPlaying() && !restarts) return;
    _time = 0;
    Object().activeSelf(true);
    Draw();
}

void TimedFade::Update() {
    _time += FrameTime();
    if (_time >= effectDuration) return Stop();
    Draw();
}

void TimedFade::Draw() {
    const float progress = Clamp01(_time / effectDuration);
    const float alpha = alphaAnimation.Evaluate(progress);
    Object().GetComponent<CanvasGroup>()->alpha(alpha);
    if (volume) volume->weight = alpha;
    if (scaleAnimation.keys.Count() > 0) SetScale(*this, scaleAnimation.Evaluate(progress));
}

void HealthSlider::value(float fraction) {
    _target = Clamp01(fraction);
    if (_growSpeed == 0 || _target < _value) _value = _target;
}

void HealthSlider::Reset(float fraction) { _value = _target = _echo = Clamp01(fraction); }

void HealthSlider::Update() {
    if (_value < _target) _value = std::min(_target, _value + FrameTime() * _growSpeed);
    _echo = std::max(_value, _echo - FrameTime() * healthChangingAnimationSpeed);
    fill->GetRect().anchorMax({_value, 1});
    echo->GetRect().anchorMax({_echo, 1});
}

} // namespace Gameplay::HUD
