#include "Screens/MysteryBox/MaterialColorAnimator.h"

#include "Bindings/BindingElement.h"
#include "Render/Renderer.h"
#include "Scene/Application.h"
#include "Ui/Graphic.h"

namespace Kvd::Features::MysteryBox {

DESCRIBE(MaterialColorAnimator, BASE(Component) FIELDS(curve, shaderParameterName))

void MaterialColorAnimator::SetColor(const Color& color) {
    _from = _current.value_or(color);
    _to = color;
    _time = 0;
}

void MaterialColorAnimator::Update() {
    if (!_to) return;
    const float length = curve.keys.IsEmpty() ? 0.2f : curve.keys.Last().time - curve.keys[0].time;
    const float t = length > 0 ? std::clamp(_time / length, 0.0f, 1.0f) : 1;
    const auto mix = [&](float Color::* channel) { return std::lerp((*_from).*channel, (*_to).*channel, t); };
    const Color color{mix(&Color::r), mix(&Color::g), mix(&Color::b), mix(&Color::a)};
    _current = color;
    if (auto* renderer = Object().GetComponent<Renderer>())
        renderer->values.Set(shaderParameterName, Vector4{color.r, color.g, color.b, color.a});
    else if (auto* image = Object().GetComponent<Graphic>())
        image->color(color);
    _time += std::clamp(Application::Get().GetTime().unscaledDelta, 0.0f, 0.1f);
}

namespace Bindings {

struct MaterialColorAnimatorColorBinding final : Mvvm::ControlBinding<MaterialColorAnimator, Color> {
    void Set(const Color& value) override {
        if (std::exchange(_last, value) != value) target->SetColor(value);
    }

private:
    std::optional<Color> _last;
};
DESCRIBE(MaterialColorAnimatorColorBinding, BASE(Mvvm::BindingElement) FIELDS(target))

} // namespace Bindings

} // namespace Kvd::Features::MysteryBox
