#include "RxMvvm/ControlBinder.h"

#include "Bindings/PointerEvents.h"
#include "Bindings/PointerSounds.h"
#include "Bindings/ResourcesAssetProvider.h"
#include "Text/Parse.h"

namespace Jub::RxMvvm {

namespace {

template<class T> T& RequireControl(const Handle<T>& control) {
    if (!control) throw ArgumentNullException("control");
    return *control;
}

template<class T> T& GetOrAddBeside(const Component& control) {
    T* const found = control.Object().GetComponent<T>();
    return found ? *found : control.Object().AddComponent<T>();
}

// Calls the action with each event of a control.
template<class T, class F>
void ListenTo(const BindingErrors& errors, const Observable<T>& events, F action, CompositeDisposable& container) {
    if (!action) throw ArgumentNullException("action");
    container.Add(events.Subscribe([errors, action](const T& value) { errors.Run([&] { CallWith(action, value); }); }));
}

void ShowWholeTexture(RawImage& image, const Handle<Texture>& texture) {
    image.texture(texture);
    image.uvRect({0, 0, 1, 1});
}

} // namespace

// Reports when its object is activated.
struct EnableEvents final : Component {
    void OnEnable() override { raised.OnNext(); }

    Subject<> raised;
};
DESCRIBED(EnableEvents)
DESCRIBE(EnableEvents, BASE(Component))

// Owns the sprite that was made for the image beside it.
struct SpriteOwner final : Component {
    std::unique_ptr<Sprite> sprite;
};
DESCRIBED(SpriteOwner)
DESCRIBE(SpriteOwner, BASE(Component))

void ControlBinder::BindActivityToBool(bool value, Handle<SceneObject> target, bool invert) const {
    RequireControl(target).activeSelf(value != invert);
}

void ControlBinder::BindCanvasToBool(bool value, Handle<Canvas> target, bool invert) const {
    RequireControl(target).enabled(value != invert);
}

void ControlBinder::BindCanvasGroupToBool(
    bool value, Handle<CanvasGroup> target, bool invert, CanvasGroupSwitch what) const {
    what.Apply(RequireControl(target), value != invert);
}

void ControlBinder::BindInteractivityToBool(bool value, Handle<Selectable> target, bool invert) const {
    RequireControl(target).interactable(value != invert);
}

void ControlBinder::BindSliderValueToFloat(float value, Handle<Slider> slider) const {
    RequireControl(slider).value(value);
}

void ControlBinder::BindSliderMinValueToFloat(float value, Handle<Slider> slider) const {
    RequireControl(slider).minValue(value);
}

void ControlBinder::BindSliderMaxValueToFloat(float value, Handle<Slider> slider) const {
    RequireControl(slider).maxValue(value);
}

void ControlBinder::BindTextToString(const String& text, Handle<Label> label) const {
    RequireControl(label).text(text);
}

void ControlBinder::BindActivityToObservableBool(
    const Observable<bool>& values, Handle<SceneObject> target, bool invert, Container& container) const {
    Follow(
        values, target, container, [invert](SceneObject& object, bool value) { object.activeSelf(value != invert); });
}

void ControlBinder::BindCanvasToObservableBool(
    const Observable<bool>& values, Handle<Canvas> target, bool invert, Container& container) const {
    Follow(values, target, container, [invert](Canvas& canvas, bool value) { canvas.enabled(value != invert); });
}

void ControlBinder::BindInteractivityToObservableBool(
    const Observable<bool>& values, Handle<Selectable> target, bool invert, Container& container) const {
    Follow(values, target, container,
        [invert](Selectable& control, bool value) { control.interactable(value != invert); });
}

void ControlBinder::BindCanvasGroupToObservableBool(const Observable<bool>& values, Handle<CanvasGroup> target,
    bool invert, CanvasGroupSwitch what, Container& container) const {
    Follow(values, target, container,
        [invert, what](CanvasGroup& group, bool value) { what.Apply(group, value != invert); });
}

void ControlBinder::BindAnimatorTriggerToObservableEvent(
    const Observable<>& events, const String& name, Handle<Animator> animator, Container& container) const {
    if (name.IsNullOrEmpty()) throw ArgumentException("An animator parameter needs a name.", "propertyName");
    Follow(events, animator, container, [name](Animator& control, Unit) {
        if (control.IsActive()) control.Set(name, true);
    });
}

void ControlBinder::BindAnimatorParameter(
    const Observable<double>& values, const String& name, Handle<Animator> animator, Container& container) const {
    if (name.IsNullOrEmpty()) throw ArgumentException("An animator parameter needs a name.", "propertyName");
    const auto last = std::make_shared<double>();
    const auto write = [name, last](Animator& control, auto value) {
        if constexpr (std::same_as<decltype(value), double>) *last = value;
        if (control.IsActive()) control.Set(name, *last);
    };
    Follow(values, animator, container, write);
    // It is added behind the animator, which has therefore started again when it reports.
    Follow(GetOrAddBeside<EnableEvents>(*animator).raised, animator, container, write);
}

void ControlBinder::BindButtonToAction(std::function<void()> action, Handle<Button> button, Container& container,
    const String& pressSoundId, const String& releaseSoundId) const {
    const Button& control = RequireControl(button);
    if (!action) throw ArgumentNullException("action");
    const auto sounds = _context->Get<Kvd::Mvvm::IUISoundProvider>();
    const auto find = [&](const String& id) { return sounds && !id.IsNullOrEmpty() ? sounds->GetSound(id) : nullptr; };
    if (const auto press = find(pressSoundId))
        BindButtonToActionMouseDown([press] { press->Play(); }, button, container);
    Follow(control.clicked, button, container, [action, release = find(releaseSoundId)](Button&, Unit) {
        if (release) release->Play();
        action();
    });
}

void ControlBinder::BindButtonToReactiveCommand(const ReactiveCommand<>& command, Handle<Button> button,
    Container& container, const String& pressSoundId, const String& releaseSoundId) const {
    BindButtonToAction([command] { command.Execute(); }, button, container, pressSoundId, releaseSoundId);
    BindInteractivityToObservableBool(command.CanExecute(), button.Get(), false, container);
}

void ControlBinder::BindButtonToActionMouseDown(
    std::function<void()> action, Handle<Button> button, Container& container) const {
    ListenTo(
        *this, GetOrAddBeside<Kvd::Mvvm::PointerEvents>(RequireControl(button)).pressed, std::move(action), container);
}

void ControlBinder::BindButtonToActionMouseUp(
    std::function<void()> action, Handle<Button> button, Container& container) const {
    ListenTo(
        *this, GetOrAddBeside<Kvd::Mvvm::PointerEvents>(RequireControl(button)).released, std::move(action), container);
}

void ControlBinder::BindButtonToActionMouseExit(
    std::function<void()> action, Handle<Button> button, Container& container) const {
    ListenTo(
        *this, GetOrAddBeside<Kvd::Mvvm::PointerEvents>(RequireControl(button)).left, std::move(action), container);
}

void ControlBinder::BindButtonToActionMouseMove(
    Setter<Vector2> action, Handle<Button> button, Container& container) const {
    ListenTo(
        *this, GetOrAddBeside<Kvd::Mvvm::DragEvents>(RequireControl(button)).dragged, std::move(action), container);
}

void ControlBinder::BindSliderInputToFloatSetter(
    Setter<float> setter, Handle<Slider> slider, Container& container) const {
    ListenTo(*this, RequireControl(slider).valueChanged, std::move(setter), container);
}

void ControlBinder::BindImageRawToObservableIGameTexture(
    const Observable<Handle<Texture>>& textures, Handle<RawImage> image, Container& container) const {
    Follow(textures, image, container, [](RawImage& control, const Handle<Texture>& texture) {
        if (texture) ShowWholeTexture(control, texture);
    });
}

void ControlBinder::BindImageObservableTexture(
    const Observable<Handle<Texture>>& textures, Handle<Image> image, Container& container) const {
    Follow(textures, image, container, [](Image& control, const Handle<Texture>& texture) {
        if (!texture) return;
        auto& made = GetOrAddBeside<SpriteOwner>(control).sprite;
        made = std::make_unique<Sprite>(*texture);
        control.sprite(made.get());
    });
}

void ControlBinder::BindImageRawToObservableTexture(
    const Observable<String>& paths, Handle<RawImage> image, Container& container) const {
    const auto assets = Kvd::Mvvm::GetAssetProvider<Kvd::Mvvm::IAssetProvider>(*_context);
    Follow(paths, image, container, [assets](RawImage& control, const String& path) {
        ShowWholeTexture(control, path.IsNullOrEmpty() ? Handle<Texture>() : assets->Load<Texture>(path));
    });
}

void ControlBinder::BindImageObservableStringTexture(
    const Observable<String>& paths, Handle<Image> image, Container& container) const {
    const auto assets = Kvd::Mvvm::GetAssetProvider<Kvd::Mvvm::IAssetProvider>(*_context);
    Follow(paths, image, container, [assets](Image& control, const String& path) {
        control.sprite(path.IsNullOrEmpty() ? Handle<Sprite>() : assets->Load<Sprite>(path));
    });
}

void ControlBinder::BindImageObservableFill(
    const Observable<float>& amounts, Handle<Image> image, Container& container) const {
    Follow(amounts, image, container, [](Image& control, float amount) { control.fillAmount(amount); });
}

void ControlBinder::BindImageObservableColor(
    const Observable<Color>& colors, Handle<Graphic> graphic, Container& container) const {
    Follow(colors, graphic, container, [](Graphic& control, const Color& color) { control.color(color); });
}

void ControlBinder::BindImageObservableHtmlColor(
    const Observable<String>& colors, Handle<Graphic> graphic, Container& container) const {
    BindImageObservableColor(
        colors.Select([](const String& text) { return TryParse<Color>(text).value_or(Color{0, 0, 0, 0}); }), graphic,
        container);
}

std::shared_ptr<ILocalization> ControlBinder::RequireTexts() const {
    const auto texts = _context->Get<ILocalization>();
    if (!texts) throw TypedBinderConfigurationException("Can't bind a localized text: the binder has no localization.");
    return texts;
}

TextFormatBinding ControlBinder::BindTextFormat(Handle<Label> label, const String& format) const {
    const TextFormatBinding binding(label, *this, _context->Get<ILocalization>());
    binding.SetFormat(format);
    return binding;
}

void ControlBinder::BindLocalizedTextStatic(
    Handle<Label> label, const LocalizedStringId& id, Container& container) const {
    if (id.IsEmpty()) throw ArgumentException("Argument must not be null or empty string.", "localizationId");
    BindLocalizedTextDynamic(Observable<LocalizedStringId>::Return(id), label, container);
}

void ControlBinder::BindLocalizedTextDynamic(
    const Observable<LocalizedStringId>& ids, Handle<Label> label, Container& container) const {
    const auto texts = RequireTexts();
    const auto last = std::make_shared<std::optional<LocalizedStringId>>();
    const auto write = [texts, last]<class T>(Label& control, const T& value) {
        if constexpr (std::same_as<T, LocalizedStringId>) *last = value;
        if (*last) control.text(texts->GetStringOrEmpty(**last));
    };
    Follow(ids, label, container, write);
    Follow(texts->stringsChanged(), label, container, write);
}

TextFormatBinding ControlBinder::BindLocalizedTextStaticFormat(
    Handle<Label> label, const LocalizedStringId& id, Container& container) const {
    if (id.IsEmpty()) throw ArgumentException("Argument must not be null or empty string.", "localizationId");
    const TextFormatBinding binding =
        BindLocalizedTextDynamicFormat(label, Observable<LocalizedStringId>::Empty(), container);
    binding.SetFormatId(id);
    return binding;
}

TextFormatBinding ControlBinder::BindLocalizedTextDynamicFormat(
    Handle<Label> label, const Observable<LocalizedStringId>& ids, Container& container) const {
    const auto texts = RequireTexts();
    const TextFormatBinding binding(label, *this, texts);
    Follow(ids, label, container, [binding](Label&, const LocalizedStringId& id) {
        binding.SetFormatId(id);
        binding.Refresh();
    });
    container.Add(texts->stringsChanged().Subscribe([binding] { binding.Refresh(); }));
    return binding;
}

void ControlBinder::BindSdfDropdownToReactiveInt(const ReactiveProperty<int32_t>& index, Handle<Dropdown> dropdown,
    std::vector<LocalizedSdfDropdownEntry> entries, Container& container) const {
    if (!entries.empty()) {
        const auto texts = RequireTexts();
        Follow(texts->stringsChanged().StartWith({}), dropdown, container, [texts, entries](Dropdown& control, Unit) {
            List<DropdownOption> options;
            for (const auto& entry : entries) options.Add({texts->GetStringOrEmpty(entry.id), entry.sprite});
            control.options(options);
        });
    }
    Follow(index, dropdown, container, [](Dropdown& control, int32_t value) { control.value(value); });
    Follow(dropdown->valueChanged, dropdown, container, [index](Dropdown&, int32_t value) { index.value(value); });
}

void ControlBinder::BindSdfDropdownToLsidsCollection(
    const SelectionCollection<LocalizedStringId>& ids, Handle<Dropdown> dropdown, Container& container) const {
    const auto texts = RequireTexts();
    const auto changes = Merge(texts->stringsChanged(), ids.ObserveElementAt(0).Select([] { return Unit(); }));
    Follow(changes, dropdown, container, [texts, ids](Dropdown& control, Unit) {
        List<DropdownOption> options;
        for (const LocalizedStringId& id : ids) options.Add({texts->GetStringOrEmpty(id)});
        control.options(options);
        // An item may have been chosen before it came.
        if (const int32_t chosen = ids.selectionIndex().value(); chosen < options.Count()) control.value(chosen);
    });
    BindSdfDropdownToReactiveInt(ids.selectionIndex(), dropdown, {}, container);
}

void ControlBinder::BindSdfInputFieldToReactiveString(
    const ReactiveProperty<String>& text, Handle<InputField> field, Container& container) const {
    Follow(text, field, container,
        [](InputField& control, const String& value) { control.text(value.IsNull() ? String("") : value); });
    BindInputFieldToStringSetter([text](const String& value) { text.value(value); }, field, container);
}

void ControlBinder::BindInputFieldToStringSetter(
    Setter<String> setter, Handle<InputField> field, Container& container) const {
    ListenTo(*this, RequireControl(field).valueChanged, std::move(setter), container);
}

void ControlBinder::BindSdfInputSubmitToAction(
    std::function<void()> action, Handle<InputField> field, Container& container) const {
    ListenTo(*this, RequireControl(field).submitted, std::move(action), container);
}

} // namespace Jub::RxMvvm
