#include "Ui/Dropdown.h"

#include "Scene/Instantiate.h"
#include "Types/Describe.h"
#include "Ui/Canvas.h"
#include "Ui/EventSystem.h"

namespace Engine {

DESCRIBE(DropdownOption, FIELDS(text, image))
DESCRIBE(
    Dropdown, BASE(Selectable) PROPERTIES(options, value) FIELDS(valueChanged, captionText, captionImage, list, item))

namespace {

// Above all that a screen may sort by itself.
constexpr int32_t ListOrder = 30'000;

void Show(const DropdownOption& option, Label* text, Image* image) {
    if (text) text->text(option.text);
    if (!image) return;
    image->sprite(option.image);
    image->enabled(static_cast<bool>(option.image));
}

void SortAlone(SceneObject& object, int32_t order) {
    auto* canvas = object.GetComponent<Canvas>();
    if (!canvas) canvas = &object.AddComponent<Canvas>();
    canvas->overridesSorting(true);
    canvas->sortingOrder = order;
}

} // namespace

void Dropdown::options(const List<DropdownOption>& value) {
    _options = value.Clone();
    ShowCaption();
}

void Dropdown::value(int32_t value) {
    const int32_t next = std::clamp(value, -1, _options.Count() - 1);
    if (next == _value) return;
    _value = next;
    ShowCaption();
    valueChanged.OnNext(next);
}

void Dropdown::ShowCaption() const {
    const bool isAny = _value >= 0 && _value < _options.Count();
    Show(isAny ? _options[_value] : DropdownOption{""}, captionText.Get(), captionImage.Get());
}

void Dropdown::OnEnable() {
    Selectable::OnEnable();
    if (list) list->Object().activeSelf(false);
    ShowCaption();
}

void Dropdown::OnDisable() {
    Close();
    Selectable::OnDisable();
}

void Dropdown::OnPointerClick(const PointerEvent& event) {
    if (event.button == PointerButton::Left) OnSubmit();
}

void Dropdown::OnSubmit() {
    if (!IsInteractable()) return;
    if (IsOpen())
        Close();
    else
        Open();
}

void Dropdown::Open() {
    const auto* canvas = Object().GetComponentInParents<Canvas>();
    if (_isOpen || !canvas || !list || !item) return;
    _isOpen = true;
    EventSystem::Current()->selected(&Object()); // keys close the list, also after a click

    SceneObject& blocker = canvas->RootCanvas().Object().AddChild("Blocker");
    auto& whole = blocker.AddComponent<RectTransform>();
    whole.anchorMin({0, 0});
    whole.anchorMax({1, 1});
    whole.sizeDelta({});
    blocker.AddComponent<Graphic>().color({0, 0, 0, 0});
    SortAlone(blocker, ListOrder - 1);
    blocker.AddComponent<Button>().clicked.Subscribe([this] { Close(); }).AddTo(_clicks);
    _blocker = &blocker;

    item->Object().activeSelf(false);
    list->Object().activeSelf(true);
    SortAlone(list->Object(), ListOrder);
    for (int32_t i = 0; i < _options.Count(); i++) {
        SceneObject& shown = Instantiate(item->Object(), item->Object().Parent());
        const auto texts = shown.GetComponentsInChildren<Label>(true);
        const auto images = shown.GetComponentsInChildren<Image>(true);
        // The first image is the item's own ground.
        Show(_options[i], texts.empty() ? nullptr : texts[0], images.size() < 2 ? nullptr : images[1]);
        _clicks.Add(shown.GetComponent<Button>()->clicked.Subscribe([this, i] {
            Close();
            value(i);
        }));
        shown.activeSelf(true);
        _items.push_back(&shown);
    }
}

void Dropdown::Close() {
    if (!std::exchange(_isOpen, false)) return;
    if (_blocker) _blocker->Destroy();
    _clicks.Clear();
    for (const Handle<SceneObject>& shown : std::exchange(_items, {}))
        if (shown) shown->Destroy();
    if (list) list->Object().activeSelf(false);
}

} // namespace Engine
