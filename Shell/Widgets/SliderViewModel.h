#pragma once
#include "Streams/CompositeDisposable.h"
#include "Streams/DescribeStreams.h"
#include "Text/ToText.h"

namespace Kvd::Ibo::UI::Meta {

// Steps through the integers between two limits, which its owner may change at any time. Not used by the game.
class SliderViewModel final {
    const ReactiveProperty<int32_t> _requested;

public:
    using Formatter = std::function<String(int32_t)>;

    SliderViewModel(int32_t initial, int32_t minimum, int32_t maximum, int32_t stride, bool wraps, Formatter formatter);
    SliderViewModel(const SliderViewModel&) = delete;

    // Makes a slider over these values. Without a formatter, a value is shown as its decimal text.
    static std::shared_ptr<SliderViewModel> FromValues(
        int32_t initial, int32_t minimum, int32_t maximum, int32_t step, Formatter formatter = {}, bool cycle = false) {
        return std::make_shared<SliderViewModel>(initial, minimum, maximum, step, cycle, std::move(formatter));
    }
    // Steps through a list that is not empty. `chosen` becomes the stream of the current element.
    template<class T>
    static std::shared_ptr<SliderViewModel> FromArray(const List<T>& list, Observable<T>& chosen,
        std::function<String(const std::type_identity_t<T>&)> formatter, const T& selected, bool cycle) {
        const auto elementAt = [own = std::make_shared<List<T>>(list.Clone())](int32_t index) { return (*own)[index]; };
        const auto slider = FromValues(list.IndexOf(selected), 0, list.Count() - 1, 1,
            formatter ? Formatter([=](int32_t index) { return formatter(elementAt(index)); }) : Formatter(), cycle);
        chosen = slider->value.Select(elementAt);
        return slider;
    }

    void SetValue(int32_t wanted) const { _requested.value(wanted); }
    void SetFloatValue(float wanted) const { SetValue(static_cast<int32_t>(wanted)); }

    const ReactiveProperty<bool> cycle; // a value beyond one limit becomes the other
    const ReactiveProperty<int32_t> minValue, maxValue, step;
    const ReadOnlyReactiveProperty<int32_t> value;
    const ReadOnlyReactiveProperty<String> valueStr; // empty while there is nothing to choose
    const ReactiveCommand<> prev, next;

private:
    Disposable _prevs, _nexts;
};
DESCRIBED(SliderViewModel)

// The two numbers of a label such as "3 / 10", and whether it warns. Not used by the game.
struct XOfYNotationViewModel final {
    XOfYNotationViewModel(const Observable<int32_t>& x, const Observable<int32_t>& y, const Observable<bool>& isRed)
        : x(x), y(y), isRed(isRed) {}

    const ReadOnlyReactiveProperty<int32_t> x, y;
    const ReadOnlyReactiveProperty<bool> isRed;
};
DESCRIBED(XOfYNotationViewModel)

} // namespace Kvd::Ibo::UI::Meta
