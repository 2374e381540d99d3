#pragma once
#include "Animation/Animator.h"
#include "Bindings/CanvasGroupSwitch.h"
#include "Bindings/ViewBinder.h"
#include "RxMvvm/SelectionCollection.h"
#include "RxMvvm/TextFormatBinding.h"
#include "Streams/ReactiveCommand.h"
#include "Text/AnyText.h"
#include "Ui/Button.h"
#include "Ui/Canvas.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Dropdown.h"
#include "Ui/Image.h"
#include "Ui/InputField.h"
#include "Ui/Slider.h"

namespace Jub::RxMvvm {

using Kvd::Mvvm::CanvasGroupSwitch;

struct LocalizedSdfDropdownEntry {
    LocalizedStringId id;
    Handle<Sprite> sprite;
};

// The operations of a TypedBinder that tie one control to one stream, action or command. Not used by the game.
// A binding ends with its container, and the control keeps its last state. A missing control or stream throws an
// ArgumentNullException. An operation serves every type of value and both kinds of text, as there is one Label.
class ControlBinder : public BindingErrors {
public:
    using Container = CompositeDisposable;
    template<class T> using Setter = std::function<void(const T&)>;
    using TextTest = std::function<bool(const String&)>;

    explicit ControlBinder(std::shared_ptr<const Kvd::Mvvm::BindingContext> context) : _context(std::move(context)) {}

    // A fixed value is applied once.
    void BindActivityToBool(bool value, Handle<SceneObject> target, bool invert) const;
    void BindCanvasToBool(bool value, Handle<Canvas> target, bool invert) const;
    void BindCanvasGroupToBool(bool value, Handle<CanvasGroup> target, bool invert, CanvasGroupSwitch what) const;
    void BindInteractivityToBool(bool value, Handle<Selectable> target, bool invert) const;
    void BindSliderValueToFloat(float value, Handle<Slider> slider) const;
    void BindSliderMinValueToFloat(float value, Handle<Slider> slider) const;
    void BindSliderMaxValueToFloat(float value, Handle<Slider> slider) const;
    void BindTextToString(const String& text, Handle<Label> label) const;

    void BindActivityToObservableBool(
        const Observable<bool>& values, Handle<SceneObject> target, bool invert, Container& container) const;
    void BindCanvasToObservableBool(
        const Observable<bool>& values, Handle<Canvas> target, bool invert, Container& container) const;
    void BindCanvasGroupToObservableBool(const Observable<bool>& values, Handle<CanvasGroup> target, bool invert,
        CanvasGroupSwitch what, Container& container) const;
    void BindInteractivityToObservableBool(
        const Observable<bool>& values, Handle<Selectable> target, bool invert, Container& container) const;
    // These switch the target on while the test accepts the value's text, which is "<null>" when there is none.
    template<class T>
    void BindActivityToObservable(
        const Observable<T>& values, TextTest test, Handle<SceneObject> target, Container& container) const {
        Follow(TextsOf(values), target, container,
            [test](SceneObject& object, const String& text) { object.activeSelf(test(text)); });
    }
    template<class T>
    void BindCanvasToObservable(
        const Observable<T>& values, TextTest test, Handle<Canvas> target, Container& container) const {
        Follow(TextsOf(values), target, container,
            [test](Canvas& canvas, const String& text) { canvas.enabled(test(text)); });
    }
    template<class T>
    void BindCanvasGroupToObservable(const Observable<T>& values, TextTest test, Handle<CanvasGroup> target,
        CanvasGroupSwitch what, Container& container) const {
        Follow(TextsOf(values), target, container,
            [test, what](CanvasGroup& group, const String& text) { what.Apply(group, test(text)); });
    }

    // An event is lost while the animator is inactive.
    void BindAnimatorTriggerToObservableEvent(
        const Observable<>& events, const String& name, Handle<Animator> animator, Container& container) const;
    // The last value is written again when the animator's object is activated.
    template<class T> requires std::is_arithmetic_v<T>
    void BindAnimatorParamToObservable(
        const Observable<T>& values, const String& name, Handle<Animator> animator, Container& container) const {
        BindAnimatorParameter(
            values.Select([](T value) { return static_cast<double>(value); }), name, animator, container);
    }
    // The animator has a parameter for each value of the enumeration, such as "state=Idle".
    template<class T> requires std::is_enum_v<T>
    void BindAnimatorToObservableEnum(
        const Observable<T>& values, const String& name, Handle<Animator> animator, Container& container) const {
        if (name.IsNullOrEmpty()) throw ArgumentException("An animator parameter needs a name.", "propertyName");
        for (const EnumValue& each : TypeOf<T>().values)
            BindAnimatorParamToObservable(
                values.Select([wanted = each.value](T value) { return static_cast<int64_t>(value) == wanted; }),
                name + "=" + each.name, animator, container);
    }

    void BindButtonToAction(std::function<void()> action, Handle<Button> button, Container& container,
        const String& pressSoundId = {}, const String& releaseSoundId = {}) const;
    // The button is interactable while the command can be executed.
    void BindButtonToReactiveCommand(const ReactiveCommand<>& command, Handle<Button> button, Container& container,
        const String& pressSoundId = {}, const String& releaseSoundId = {}) const;
    void BindButtonToActionMouseDown(std::function<void()> action, Handle<Button> button, Container& container) const;
    void BindButtonToActionMouseUp(std::function<void()> action, Handle<Button> button, Container& container) const;
    void BindButtonToActionMouseExit(std::function<void()> action, Handle<Button> button, Container& container) const;
    void BindButtonToActionMouseMove(Setter<Vector2> action, Handle<Button> button, Container& container) const;

    // A slider clamps its value, so bind its limits first.
    template<class T>
    void BindSliderValueToObservable(const Observable<T>& values, Handle<Slider> slider, Container& container) const {
        Follow(values, slider, container, [](Slider& control, T value) { control.value(static_cast<float>(value)); });
    }
    template<class T>
    void BindSliderMinValueToObservable(
        const Observable<T>& values, Handle<Slider> slider, Container& container) const {
        Follow(
            values, slider, container, [](Slider& control, T value) { control.minValue(static_cast<float>(value)); });
    }
    template<class T>
    void BindSliderMaxValueToObservable(
        const Observable<T>& values, Handle<Slider> slider, Container& container) const {
        Follow(
            values, slider, container, [](Slider& control, T value) { control.maxValue(static_cast<float>(value)); });
    }
    void BindSliderInputToFloatSetter(Setter<float> setter, Handle<Slider> slider, Container& container) const;

    // The first two ignore a missing texture. The next two take asset paths.
    void BindImageRawToObservableIGameTexture(
        const Observable<Handle<Texture>>& textures, Handle<RawImage> image, Container& container) const;
    void BindImageObservableTexture(
        const Observable<Handle<Texture>>& textures, Handle<Image> image, Container& container) const;
    void BindImageRawToObservableTexture(
        const Observable<String>& paths, Handle<RawImage> image, Container& container) const;
    void BindImageObservableStringTexture(
        const Observable<String>& paths, Handle<Image> image, Container& container) const;
    void BindImageObservableFill(const Observable<float>& amounts, Handle<Image> image, Container& container) const;
    void BindImageObservableColor(const Observable<Color>& colors, Handle<Graphic> graphic, Container& container) const;
    // A text that is no colour makes the graphic transparent.
    void BindImageObservableHtmlColor(
        const Observable<String>& colors, Handle<Graphic> graphic, Container& container) const;

    template<class T>
    void BindTextToObservable(const Observable<T>& values, Handle<Label> label, Container& container) const {
        Follow(
            values, label, container, [](Label& control, const T& value) { control.text(Format("{0}", Any(value))); });
    }
    TextFormatBinding BindTextFormat(Handle<Label> label, const String& format) const;
    // These follow the language. An id without a text shows as it is.
    void BindLocalizedTextStatic(Handle<Label> label, const LocalizedStringId& id, Container& container) const;
    void BindLocalizedTextDynamic(
        const Observable<LocalizedStringId>& ids, Handle<Label> label, Container& container) const;
    TextFormatBinding BindLocalizedTextStaticFormat(
        Handle<Label> label, const LocalizedStringId& id, Container& container) const;
    TextFormatBinding BindLocalizedTextDynamicFormat(
        Handle<Label> label, const Observable<LocalizedStringId>& ids, Container& container) const;

    // Without entries the drop-down keeps its options.
    void BindSdfDropdownToReactiveInt(const ReactiveProperty<int32_t>& index, Handle<Dropdown> dropdown,
        std::vector<LocalizedSdfDropdownEntry> entries, Container& container) const;
    void BindSdfDropdownToLsidsCollection(
        const SelectionCollection<LocalizedStringId>& ids, Handle<Dropdown> dropdown, Container& container) const;
    void BindSdfInputFieldToReactiveString(
        const ReactiveProperty<String>& text, Handle<InputField> field, Container& container) const;
    void BindInputFieldToStringSetter(Setter<String> setter, Handle<InputField> field, Container& container) const;
    void BindSdfInputSubmitToAction(std::function<void()> action, Handle<InputField> field, Container& container) const;

protected:
    std::shared_ptr<const Kvd::Mvvm::BindingContext> _context;

private:
    template<class T> static Observable<String> TextsOf(const Observable<T>& values) {
        return values.Select([](const T& value) {
            const String text = ToText(Any(value));
            return text.IsNull() ? String("<null>") : text;
        });
    }
    void BindAnimatorParameter(
        const Observable<double>& values, const String& name, Handle<Animator> animator, Container& container) const;
    // Throws a TypedBinderConfigurationException if the context has none.
    std::shared_ptr<ILocalization> RequireTexts() const;
};

} // namespace Jub::RxMvvm
