#include "Shell/Widgets/SliderViewModel.h"

#include "RxMvvm/ObservableExtensions.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(SliderViewModel,
    PROPERTIES(cycle, minValue, maxValue, step, value, valueStr, prev, next) ACTIONS(SetValue, SetFloatValue))
DESCRIBE(XOfYNotationViewModel, PROPERTIES(x, y, isRed))

static int32_t NormalizeStep(int32_t wanted, bool wraps, int32_t minimum, int32_t maximum) {
    if (wanted < minimum) return wraps ? maximum : minimum;
    if (wanted > maximum) return wraps ? minimum : maximum;
    return wanted;
}

SliderViewModel::SliderViewModel(
    int32_t initial, int32_t minimum, int32_t maximum, int32_t stride, bool wraps, Formatter formatter)
    : _requested(initial), cycle(wraps), minValue(minimum), maxValue(maximum), step(stride),
      value(CombineLatest(NormalizeStep, _requested, cycle, minValue, maxValue)),
      valueStr(value.Select([low = minValue, high = maxValue, formatter](int32_t shown) {
          return low.value() == high.value() ? String("") : formatter ? formatter(shown) : Engine::ToText(shown);
      })),
      prev(ReactiveEx::Or(cycle,
          CombineLatest([](int32_t now, int32_t by, int32_t low) { return now - by >= low; }, value, step, minValue))),
      next(ReactiveEx::Or(cycle, CombineLatest([](int32_t now, int32_t by, int32_t high) { return now + by <= high; },
                                     value, step, maxValue))),
      _prevs(prev.Subscribe([this] { SetValue(value.value() - step.value()); })),
      _nexts(next.Subscribe([this] { SetValue(value.value() + step.value()); })) {}

} // namespace Kvd::Ibo::UI::Meta
