#include "Hud/Feedback/DamageLabelsView.h"

#include "Types/Random.h"

namespace Gameplay::HUD {

DESCRIBE(DamageLabelsView, BASE(Component) FIELDS(DamageLabel, labelLifeTime, minAngle, maxAngle, pushVelocity,
                               labelAlphaCurve, labelSizeCurve, labelSpeedCurve) FIELDS(pushSpeedForDistanceCurve,
                               regularColor, criticalColor, regularSize, criticalSize))
DESCRIBE(DamageTypeLabel, BASE(Component) FIELDS(label, fade, minShowTime, maxShowTime, maxQueueSize))

void DamageLabelsView::Init(Handle<Camera> envCamera, int32_t count) {
    _camera = std::move(envCamera);
    for (int32_t i = 0; i < count; i++)
        SetActive(*_numbers.emplace_back(Number{&CloneSample(*DamageLabel)}).label, false);
}

// A HUD that comes back, as after a second wind, tells of no hits from before.
void DamageLabelsView::OnEnable() {
    for (Number& number : _numbers) {
        number.lifeTimeLeft = 0;
        SetActive(*number.label, false);
    }
}
void DamageTypeLabel::OnEnable() {
    _messages.Clear();
    fade->Stop();
}

int64_t DamageLabelsView::Round(float damage) {
    const auto rounded = ToIntegerLimited<int64_t>(RoundToEven(damage));
    return rounded == 0 && damage > 0 ? 1 : rounded;
}

void DamageLabelsView::SetDamage(float damage, Vector3 hitPoint, bool isCritical) {
    Show(damage, hitPoint, isCritical ? criticalColor : regularColor, isCritical ? criticalSize : regularSize);
}

void DamageLabelsView::Show(float damage, Vector3 hitPoint, const Color& color, float size) {
    if (!_camera || _numbers.empty()) return;
    Number& number = *std::ranges::min_element(_numbers, {}, &Number::lifeTimeLeft);
    const Transform& eye = _camera->Object().transform;
    // Away from the last one, so that the two have less to go.
    _direction = std::fmod(_direction + Random::Range(0.3f, 0.7f), 1.f);
    const float angle = std::lerp(float(minAngle), float(maxAngle), _direction);
    const float speed = pushVelocity * pushSpeedForDistanceCurve.Evaluate(Distance(eye.position(), hitPoint));
    number = {number.label, hitPoint, eye.rotation() * Quaternion::Euler({0, 0, angle}) * Vector3{speed, 0, 0}, size,
        labelLifeTime};
    number.label->text(ToText(Round(damage)));
    number.label->color(color);
    const float em = number.label->fontSize();
    number.extent = {number.label->GetLayoutSize(Axis::Horizontal).Wanted() + 0.3f * em, 0.85f * em};
}

void DamageLabelsView::LateUpdate() {
    if (!_camera) return;
    const float canvasScale = Object().transform.LocalToWorld().Column(0).x;
    for (Number& number : _numbers) {
        if (number.lifeTimeLeft <= 0) continue;
        number.lifeTimeLeft = std::max(0.f, number.lifeTimeLeft - FrameTime());
        const float age = 1 - number.lifeTimeLeft / labelLifeTime;
        number.position += number.velocity * (labelSpeedCurve.Evaluate(age) * FrameTime());
        const Vector3 pixel = _camera->WorldToScreen(number.position);
        number.pixel = {pixel.x, pixel.y};
        SceneObject& object = number.label->Object();
        object.activeSelf(number.lifeTimeLeft > 0 && pixel.z > 0);
        object.GetComponent<CanvasGroup>()->alpha(labelAlphaCurve.Evaluate(age));
        const float scale = number.size * labelSizeCurve.Evaluate(age);
        SetScale(*number.label, scale);
        number.halfExtent = number.extent * (scale * canvasScale / 2);
    }
    Separate();
}

// Each pair that overlaps moves apart the shorter way. The rounds are for those that it then meets.
void DamageLabelsView::Separate() {
    constexpr int32_t rounds = 16;
    std::vector<Number*> shown;
    for (Number& number : _numbers)
        if (number.label->Object().activeSelf()) shown.push_back(&number);
    for (int32_t round = 0; round < rounds; round++)
        for (size_t i = 0; i < shown.size(); i++)
            for (size_t j = 0; j < i; j++) {
                Number &a = *shown[i], &b = *shown[j];
                const Vector2 offset = a.pixel + a.shift - b.pixel - b.shift, room = a.halfExtent + b.halfExtent;
                const Vector2 missing{room.x - std::abs(offset.x), room.y - std::abs(offset.y)};
                if (missing.x <= 0 || missing.y <= 0) continue;
                const Vector2 push = missing.x < missing.y ? Vector2{std::copysign(missing.x / 2, offset.x), 0}
                                                           : Vector2{0, std::copysign(missing.y / 2, offset.y)};
                a.shift += push;
                b.shift -= push;
            }
    for (const Number* number : shown) {
        const Vector2 position = number->pixel + number->shift;
        number->label->Object().transform.position({position.x, position.y, 0});
    }
}

void DamageTypeLabel::SetText(const String& text) {
    if (_messages.Count() >= maxQueueSize) _messages.RemoveAt(_messages.Count() - 1);
    _messages.Add(text);
    if (_messages.Count() > 1) return;
    label->text(text);
    fade->Play();
}

void DamageTypeLabel::Update() {
    fade->effectDuration = _messages.Count() > 1 ? minShowTime : maxShowTime;
    if (_messages.Count() == 0 || fade->IsPlaying()) return;
    _messages.RemoveAt(0);
    if (_messages.Count() == 0) return;
    label->text(_messages[0]);
    fade->Play();
}

} // namespace Gameplay::HUD
