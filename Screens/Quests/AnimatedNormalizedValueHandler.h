#pragma once
#include "Animation/AnimatedObject.h"
#include "Text/Format.h"
#include "Ui/Label.h"

namespace Kvd::Quests::Bindings {

// Shows a number that an animation clip moves from a minimum to a maximum.
class AnimatedNormalizedValueHandler final : public Component, public IAnimated {
public:
    Handle<Label> textField;
    float normalizedValue = 0; // written by the clip: 0 is the minimum, 1 the maximum

    // Ends of the range. After either is set, the minimum is shown until the animation moves.
    int32_t minValue() const { return _minValue; }
    void minValue(int32_t value);
    int32_t maxValue() const { return _maxValue; }
    void maxValue(int32_t value);

    void Animated() override;

private:
    void Write(float number) const { textField->text(Format("{0:F0}", number)); }

    float _prevNormalizedValue = -1;
    int32_t _minValue = 0, _maxValue = 0;
};
DESCRIBED(AnimatedNormalizedValueHandler)

} // namespace Kvd::Quests::Bindings
