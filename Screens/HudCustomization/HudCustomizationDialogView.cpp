#include "Bindings/ViewBinder.h"
#include "Diagnostics/Log.h"
#include "Screens/HudCustomization/AdjustableHudViewElement.h"
#include "Screens/HudCustomization/HudCustomizationDialogViewModel.h"
#include "Text/Format.h"
#include "Ui/Events.h"
#include "Ui/Label.h"
#include "Ui/RectTransform.h"
#include "Ui/Slider.h"

namespace Kvd::Features::Gameplay::HudCustomization {

// A stand-in for an element of the HUD, which is selected by a press and moved by dragging.
struct HudCustomizationDialogViewElement final : AdjustableHudViewElement,
                                                 IPointerClickHandler,
                                                 IBeginDragHandler,
                                                 IDragHandler,
                                                 IEndDragHandler {
    void Refresh() const {
        const auto [entry, isNew] = viewModel->hudElementModels.try_emplace(elementName(), Read());
        if (isNew) LOG(Warn, "Couldn't retrieve entry for {0} from default hud layout", elementName());
        Apply(entry->second, *screen);
        const bool isSelected = viewModel->selectedName == elementName();
        for (const Handle<SceneObject>& object : activeWhenSelected) object->activeSelf(isSelected);
        for (const Handle<SceneObject>& object : activeWhenUnselected) object->activeSelf(!isSelected);
    }

    List<Handle<SceneObject>> activeWhenSelected, activeWhenUnselected;
    std::shared_ptr<HudCustomizationDialogViewModel> viewModel; // none while unbound
    Handle<RectTransform> screen;                               // its centre stays in there

private:
    RectTransform& Place() const { return Object().RequireComponent<RectTransform>(); }
    Vector2 InParent(Vector2 pixel) const {
        const Vector3 local = Object().Parent()->transform.WorldToLocal().TransformPoint({pixel.x, pixel.y, 0});
        return {local.x, local.y};
    }

    void OnPointerClick(const PointerEvent&) override {
        if (viewModel) viewModel->selectedName = elementName();
    }
    void OnBeginDrag(const PointerEvent& event) override {
        if (!viewModel) return;
        viewModel->selectedName = elementName();
        viewModel->isDraggingHudElement = true;
        _grabOffset = Place().anchoredPosition() - InParent(event.pressPosition);
    }
    void OnDrag(const PointerEvent& event) override {
        if (!viewModel || viewModel->selectedName != elementName()) return;
        viewModel->selectedPos(InParent(event.position) + _grabOffset);
        Refresh();
        viewModel->selectedPos(Place().anchoredPosition());
    }
    void OnEndDrag(const PointerEvent&) override {
        if (viewModel) viewModel->isDraggingHudElement = false;
    }

    Vector2 _grabOffset;
};
DESCRIBED(HudCustomizationDialogViewElement)
DESCRIBE(
    HudCustomizationDialogViewElement, BASE(AdjustableHudViewElement) FIELDS(activeWhenSelected, activeWhenUnselected))

// Keeps the stand-ins below it in step with the edited layout.
struct HudCustomizationDialogView final : Component, Mvvm::IBindableBase {
    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& source, const Mvvm::BindingContext&) override {
        const auto viewModel = source.As<HudCustomizationDialogViewModel>();
        if (!viewModel) return {};
        std::vector<Handle<HudCustomizationDialogViewElement>> elements;
        for (auto* element : Object().GetComponentsInChildren<HudCustomizationDialogViewElement>(true)) {
            if (!element->Object().activeSelf()) continue;
            element->viewModel = viewModel;
            element->screen = Object().GetComponent<RectTransform>();
            elements.emplace_back(element)->Refresh();
        }
        const auto refresh = [elements] {
            for (const auto& element : elements)
                if (element) element->Refresh();
        };
        return Mvvm::BindingHandle(refresh, Disposable([elements] {
            for (const auto& element : elements)
                if (element) element->viewModel = nullptr;
        }));
    }
};
DESCRIBED(HudCustomizationDialogView)
DESCRIBE(HudCustomizationDialogView, BASE(Component))

// Shows a slider's position as a percentage.
struct PercentTextFromSlider final : Component, IUpdate {
    void OnEnable() override { _cachedTextValue.reset(); }
    void Update() override {
        const float fraction = (slider->value() - slider->minValue()) / (slider->maxValue() - slider->minValue());
        const float shown = std::lerp(minTextValue, maxTextValue, fraction);
        if (std::exchange(_cachedTextValue, shown) != shown) label->text(Format(textFormat, shown));
    }

    Handle<Slider> slider;
    Handle<Label> label;
    float minTextValue = 0, maxTextValue = 100;
    String textFormat = "{0:0}%";

private:
    std::optional<float> _cachedTextValue;
};
DESCRIBED(PercentTextFromSlider)
DESCRIBE(PercentTextFromSlider, BASE(Component) FIELDS(slider, label, minTextValue, maxTextValue, textFormat))

} // namespace Kvd::Features::Gameplay::HudCustomization
