#include "Bindings/BindingElement.h"
#include "Particles/ParticleSystem.h"
#include "Scene/Event.h"
#include "Ui/Canvas.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Dropdown.h"
#include "Ui/InputField.h"
#include "Ui/LayoutElement.h"
#include "Ui/LayoutGroup.h"
#include "Ui/Slider.h"

// The bindings that only set a property of a control: what views call them, the control, and the property.
namespace Kvd::Mvvm::Bindings {

template<class TControl, class TValue> class PropertyBinding : public ControlBinding<TControl, TValue> {
protected:
    virtual TValue Get() const = 0;

private:
    bool CanRead() const override { return true; }
    Any GetValue() const override { return Get(); }
};

#define VALUE_OF(TControl, property) std::remove_cvref_t<decltype(std::declval<TControl&>().property())>

#define PROPERTY_BINDING(Name, TControl, property)                                                                     \
    struct Name : PropertyBinding<TControl, VALUE_OF(TControl, property)> {                                            \
        VALUE_OF(TControl, property) Get() const override { return target->property(); }                               \
        void Set(const VALUE_OF(TControl, property) & value) override { target->property(value); }                     \
    };                                                                                                                 \
    DESCRIBE(Name, BASE(BindingElement) FIELDS(target))

PROPERTY_BINDING(BehaviourEnabledBinding, Component, enabled)
PROPERTY_BINDING(CanvasGroupAlphaBinding, CanvasGroup, alpha)
PROPERTY_BINDING(GameObjectActiveBinding, SceneObject, activeSelf)
PROPERTY_BINDING(HorizontalOrVerticalLayoutGroupSpacingBinding, LayoutGroup, spacing)
PROPERTY_BINDING(ImageFillAmountBinding, Image, fillAmount)
PROPERTY_BINDING(ImageSpriteBinding, Image, sprite)
PROPERTY_BINDING(LayoutElementPreferredHeightBinding, LayoutElement, preferredHeight)
PROPERTY_BINDING(LayoutGroupPaddingBinding, LayoutGroup, padding)
PROPERTY_BINDING(RectTransformAnchorMaxBinding, RectTransform, anchorMax)
PROPERTY_BINDING(RectTransformAnchorMinBinding, RectTransform, anchorMin)
PROPERTY_BINDING(RectTransformAnchoredPositionBinding, RectTransform, anchoredPosition)
PROPERTY_BINDING(RectTransformPivotBinding, RectTransform, pivot)
PROPERTY_BINDING(SelectableInteractableBinding, Selectable, interactable)
PROPERTY_BINDING(SliderMaxValueBinding, Slider, maxValue)
PROPERTY_BINDING(SliderMinValueBinding, Slider, minValue)
PROPERTY_BINDING(TextBinding, Label, text)
PROPERTY_BINDING(TextFontMaterialBinding, Label, material)
PROPERTY_BINDING(TextFontSizeBinding, Label, fontSize)
PROPERTY_BINDING(TransformLocalPositionBinding, SceneObject, transform.localPosition)
PROPERTY_BINDING(TransformLocalRotationBinding, SceneObject, transform.localRotation)
PROPERTY_BINDING(TransformLocalScaleBinding, SceneObject, transform.localScale)

// One coordinate of a property; the other one stays.
#define COORDINATE_BINDING(Name, TControl, property, coordinate)                                                       \
    struct Name : PropertyBinding<TControl, float> {                                                                   \
        float Get() const override { return target->property().coordinate; }                                           \
        void Set(const float& value) override {                                                                        \
            auto whole = target->property();                                                                           \
            whole.coordinate = value;                                                                                  \
            target->property(whole);                                                                                   \
        }                                                                                                              \
    };                                                                                                                 \
    DESCRIBE(Name, BASE(BindingElement) FIELDS(target))

COORDINATE_BINDING(RectTransformAnchorMaxXBinding, RectTransform, anchorMax, x)
COORDINATE_BINDING(RectTransformAnchorMaxYBinding, RectTransform, anchorMax, y)
COORDINATE_BINDING(RectTransformAnchorMinXBinding, RectTransform, anchorMin, x)
COORDINATE_BINDING(RectTransformAnchorMinYBinding, RectTransform, anchorMin, y)

// What the player changes, too. Views bind the limits of a value before the value.
#define INPUT_BINDING(Name, TControl, property)                                                                        \
    struct Name : PropertyBinding<TControl, VALUE_OF(TControl, property)> {                                            \
        VALUE_OF(TControl, property) Get() const override { return target->property(); }                               \
        void Set(const VALUE_OF(TControl, property) & value) override { target->property(value); }                     \
        void OnBind() override {                                                                                       \
            _changes = target->valueChanged.Subscribe([this](const auto&) { UpdateSourceFromTarget(); });              \
        }                                                                                                              \
        void OnUnbind() override { _changes.Dispose(); }                                                               \
                                                                                                                       \
        Disposable _changes;                                                                                           \
    };                                                                                                                 \
    DESCRIBE(Name, BASE(BindingElement) FIELDS(target))

INPUT_BINDING(DropdownValueBinding, Dropdown, value)
INPUT_BINDING(InputFieldValueBinding, InputField, text)
INPUT_BINDING(SliderValueBinding, Slider, value)
INPUT_BINDING(ToggleIsOnBinding, Toggle, isOn)

// Not used by the game.
struct CanvasGroupBlocksRaycastsBinding : PropertyBinding<CanvasGroup, bool> {
    bool Get() const override { return target->blocksPointer; }
    void Set(const bool& value) override { target->blocksPointer = value; }
};
DESCRIBE(CanvasGroupBlocksRaycastsBinding, BASE(BindingElement) FIELDS(target))

enum class ColorChannel : int32_t { Red = 1, Green = 2, Blue = 4, Alpha = 8, RGB = 7, RGBA = 15 };
DESCRIBE(ColorChannel, VALUES(Red, Green, Blue, Alpha, RGB, RGBA))

// Sets only some channels of the colour.
template<class TControl> struct ColorBinding : PropertyBinding<TControl, Color> {
    ColorChannel channelMask = ColorChannel::RGBA;

    virtual void SetWhole(const Color& value) = 0;

private:
    void Set(const Color& value) override {
        const auto pick = [this](ColorChannel channel, float now, float then) {
            return static_cast<int32_t>(channelMask) & static_cast<int32_t>(channel) ? then : now;
        };
        const Color now = this->Get();
        SetWhole({pick(ColorChannel::Red, now.r, value.r), pick(ColorChannel::Green, now.g, value.g),
            pick(ColorChannel::Blue, now.b, value.b), pick(ColorChannel::Alpha, now.a, value.a)});
    }
};

struct GraphicColorBinding : ColorBinding<Graphic> {
    Color Get() const override { return target->color(); }
    void SetWhole(const Color& value) override { target->color(value); }
};
DESCRIBE(GraphicColorBinding, BASE(BindingElement) FIELDS(target, channelMask))

// Not used by the game.
struct ParticleSystemStartColorBinding : ColorBinding<ParticleSystem> {
    Color Get() const override { return target->startColor.max; }
    void SetWhole(const Color& value) override { target->startColor = value; }
};
DESCRIBE(ParticleSystemStartColorBinding, BASE(BindingElement) FIELDS(target, channelMask))

// Sets a colour that the renderer's shaders ask for. Not used by the game.
struct RendererMaterialColorBinding : ControlBinding<Renderer, Color> {
    String shaderParameterName;

    void Set(const Color& value) override {
        target->values.Set(shaderParameterName, Vector4{value.r, value.g, value.b, value.a});
    }
};
DESCRIBE(RendererMaterialColorBinding, BASE(BindingElement) FIELDS(target, shaderParameterName))

} // namespace Kvd::Mvvm::Bindings
