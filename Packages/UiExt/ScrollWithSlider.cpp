#include "Types/Describe.h"
#include "Ui/Slider.h"

namespace Kvd::UiExt {

// Keeps a slider and a scrollbar at the same position. The slider is shown only while this is active. Not used by the
// game.
class ScrollWithSlider final : public Component {
public:
    Handle<Slider> slider;
    Handle<Scrollbar> scrollbar;

private:
    void OnEnable() override {
        _scrolls = scrollbar->valueChanged.Subscribe([this](float value) { slider->value(value); });
        _slides = slider->valueChanged.Subscribe([this](float value) { scrollbar->value(value); });
        slider->Object().activeSelf(true);
        slider->value(scrollbar->value());
    }
    void OnDisable() override {
        _scrolls.Dispose();
        _slides.Dispose();
        if (slider) slider->Object().activeSelf(false);
    }

    Disposable _scrolls, _slides;
};
DESCRIBE(ScrollWithSlider, BASE(Component) FIELDS(slider, scrollbar))

} // namespace Kvd::UiExt
