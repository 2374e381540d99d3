#include "Screens/Quests/AnimatedNormalizedValueHandler.h"

#include "Bindings/BindingElement.h"
#include "Portable/Math.h"

namespace Kvd::Quests::Bindings {

DESCRIBE(AnimatedNormalizedValueHandler, BASE(Component) FIELDS(textField, normalizedValue))

void AnimatedNormalizedValueHandler::minValue(int32_t value) {
    _minValue = value;
    Write(_minValue);
}

void AnimatedNormalizedValueHandler::maxValue(int32_t value) {
    _maxValue = value;
    Write(_minValue);
}

void AnimatedNormalizedValueHandler::Animated() {
    if (Math::Approximately(normalizedValue, _prevNormalizedValue)) return;
    _prevNormalizedValue = normalizedValue;
    Write(std::lerp(static_cast<float>(_minValue), static_cast<float>(_maxValue), normalizedValue));
}

// Not used by the game.
class AnimatedNormalizedValueHandlerMinValueBinding final
    : public Mvvm::ControlBinding<AnimatedNormalizedValueHandler, int32_t> {
    void Set(const int32_t& value) override { target->minValue(value); }
};
DESCRIBE(AnimatedNormalizedValueHandlerMinValueBinding, BASE(Mvvm::BindingElement) FIELDS(target))

class AnimatedNormalizedValueHandlerMaxValueBinding final
    : public Mvvm::ControlBinding<AnimatedNormalizedValueHandler, int32_t> {
    void Set(const int32_t& value) override { target->maxValue(value); }
};
DESCRIBE(AnimatedNormalizedValueHandlerMaxValueBinding, BASE(Mvvm::BindingElement) FIELDS(target))

} // namespace Kvd::Quests::Bindings
