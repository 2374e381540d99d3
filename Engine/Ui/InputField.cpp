#include "Ui/InputField.h"

#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Utf8.h"
#include "Ui/EventSystem.h"

namespace Engine {

DESCRIBE(InputField, BASE(Selectable) PROPERTIES(text)
                         FIELDS(valueChanged, submitted, editingEnded, textLabel, placeholder, characterLimit))

namespace {

constexpr float CaretWidth = 2, BlinkSeconds = 0.5f;

std::u32string Decode(std::string_view text) {
    std::u32string characters;
    for (const char *at = text.data(), *end = at + text.size(); at != end;) characters += Utf8::Next(at, end);
    return characters;
}

String Encode(const std::u32string& characters) {
    std::string text;
    for (const char32_t character : characters) Utf8::Append(text, character);
    return text;
}

// A bar in the label, from its upper left corner. A copied field has it already.
Graphic& AddBar(SceneObject& label, const char* name, int32_t index) {
    const SceneObject* known = label.FindChild(name);
    if (Graphic* graphic = known ? known->GetComponent<Graphic>() : nullptr) return *graphic;
    SceneObject& bar = label.AddChild(name);
    auto& rect = bar.AddComponent<RectTransform>();
    rect.anchorMin({0, 1});
    rect.anchorMax({0, 1});
    rect.pivot({0, 1});
    auto& graphic = bar.AddComponent<Graphic>();
    graphic.catchesPointer = false;
    graphic.enabled(false);
    bar.siblingIndex(index);
    return graphic;
}

} // namespace

void InputField::text(const String& value) {
    if (value != _text) Replace(Decode(value));
}

void InputField::Replace(std::u32string characters) {
    _characters = std::move(characters);
    _text = Encode(_characters);
    const int32_t count = _characters.size();
    _caret = std::min(_caret, count);
    _anchor = std::min(_anchor, count);
    Show();
    valueChanged.OnNext(_text);
}

void InputField::OnEnable() {
    Selectable::OnEnable();
    if (textLabel) {
        textLabel->isRich(false);
        textLabel->wraps(false);
        if (!_caretGraphic) _caretGraphic = &AddBar(textLabel->Object(), "Caret", 0);
        if (!_selectionGraphic) _selectionGraphic = &AddBar(textLabel->Object(), "Selection", 0);
        _caretGraphic->color(textLabel->color());
        _selectionGraphic->color({0.3f, 0.55f, 0.95f, 0.4f});
    }
    Show();
}

float InputField::PositionOf(int32_t index) const {
    const List<TextLayout::Character>& characters = textLabel->GetTextLayout().characters;
    if (characters.IsEmpty()) return 0;
    return index < characters.Count() ? characters[index].left : characters.Last().right;
}

int32_t InputField::IndexAt(Vector2 screenPoint) const {
    const RectTransform& rect = textLabel->GetRect();
    const float x =
        rect.Object().transform.WorldToLocal().TransformPoint({screenPoint.x, screenPoint.y}).x - rect.rect().x;
    int32_t index = 0;
    for (const TextLayout::Character& character : textLabel->GetTextLayout().characters)
        if (x > (character.left + character.right) / 2) index++;
    return index;
}

void InputField::Show() {
    if (placeholder) placeholder->enabled(_text == "");
    if (!textLabel) return;
    textLabel->text(_text);
    const bool isSelected = EventSystem::Current() && EventSystem::Current()->selected() == &Object() && IsActive();
    if (!_caretGraphic || !_selectionGraphic) return;
    _caretGraphic->enabled(isSelected);
    _selectionGraphic->enabled(isSelected && _caret != _anchor);
    if (!isSelected) return ScrollTo(0);

    // The caret stays in sight, and so does as much of the text as there is room for.
    const float width = textLabel->GetRect().Size().x - CaretWidth, caret = PositionOf(_caret);
    const float most = std::min(caret, PositionOf(_characters.size()) - width);
    ScrollTo(std::clamp(_scrolled, std::max(caret - width, 0.0f), std::max(most, 0.0f)));

    const TextLayout::Line& line = textLabel->GetTextLayout().lines[0];
    const auto place = [&](Graphic& bar, float from, float to) {
        bar.GetRect().anchoredPosition({from, line.top});
        bar.GetRect().sizeDelta({to - from, line.top - line.bottom});
    };
    place(*_caretGraphic, caret, caret + CaretWidth);
    place(*_selectionGraphic, PositionOf(std::min(_caret, _anchor)), PositionOf(std::max(_caret, _anchor)));
    Blink().Detach();
}

void InputField::ScrollTo(float scrolled) {
    RectTransform& rect = textLabel->GetRect();
    rect.anchoredPosition(rect.anchoredPosition() - Vector2{scrolled - std::exchange(_scrolled, scrolled), 0});
}

Async<> InputField::Blink() {
    const int32_t turn = ++_blinks;
    for (bool isSeen = true; turn == _blinks && _caretGraphic; isSeen = !isSeen) {
        _caretGraphic->enabled(isSeen);
        co_await Application::Get().DelayUnscaled(BlinkSeconds, WhileActive());
    }
}

void InputField::OnPointerDown(const PointerEvent& event) {
    const bool wasSelected = EventSystem::Current()->selected() == &Object();
    Selectable::OnPointerDown(event);
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    Input::Get().ShowKeyboard();
    const bool bringsKeyboard = !std::exchange(_wasPressed, true) && Input::Get().isPlayedByTouch();
    if (wasSelected && !bringsKeyboard && textLabel) MoveCaret(IndexAt(event.position), false);
}

// Finds where the marking begins now: once the text has scrolled, another character lies where the press was.
void InputField::OnBeginDrag(const PointerEvent& event) {
    if (event.button == PointerButton::Left && IsInteractable() && textLabel)
        MoveCaret(IndexAt(event.pressPosition), false);
}

void InputField::OnDrag(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !IsInteractable() || !textLabel) return;
    MoveCaret(IndexAt(event.position), true);
}

void InputField::OnSelect() {
    Selectable::OnSelect();
    _wasPressed = false;
    _anchor = 0;
    MoveCaret(_characters.size(), true);
}

void InputField::OnDeselect() {
    Selectable::OnDeselect();
    _blinks++;
    Show();
    editingEnded.OnNext(_text);
}

void InputField::MoveCaret(int32_t index, bool extendsSelection) {
    _caret = std::clamp<int32_t>(index, 0, _characters.size());
    if (!extendsSelection) _anchor = _caret;
    Show();
}

std::u32string InputField::Selected() const {
    return _characters.substr(std::min(_caret, _anchor), std::abs(_caret - _anchor));
}

void InputField::Erase(int32_t from, int32_t to) {
    from = std::max(from, 0);
    to = std::min<int32_t>(to, _characters.size());
    if (from >= to) return;
    std::u32string left = _characters;
    left.erase(from, to - from);
    _caret = _anchor = from;
    Replace(std::move(left));
}

void InputField::Insert(std::string_view text) {
    std::u32string whole = _characters;
    int32_t index = std::min(_caret, _anchor);
    whole.erase(index, std::abs(_caret - _anchor));
    for (char32_t character : Decode(text)) {
        if (characterLimit > 0 && static_cast<int32_t>(whole.size()) >= characterLimit) break;
        if (character >= ' ' && validate) character = validate(Encode(whole), index, character);
        if (character >= ' ') whole.insert(whole.begin() + index++, character);
    }
    if (whole == _characters) return MoveCaret(index, false);
    _caret = _anchor = index;
    Replace(std::move(whole));
}

void InputField::OnTyped(const Typed& typed) {
    if (!IsInteractable()) return;
    if (typed.text != nullptr)
        Insert(typed.text);
    else
        PressKey(typed);
}

void InputField::PressKey(const Typed& typed) {
    const auto [first, last] = std::minmax({_caret, _anchor}); // of what is marked
    const bool isMarked = first < last;
    const auto eraseOr = [&](int32_t from, int32_t to) { isMarked ? Erase(first, last) : Erase(from, to); };
    const int32_t count = _characters.size();
    switch (typed.key) {
    case Key::Left: return MoveCaret(isMarked && !typed.isShift ? first : _caret - 1, typed.isShift);
    case Key::Right: return MoveCaret(isMarked && !typed.isShift ? last : _caret + 1, typed.isShift);
    case Key::Home: return MoveCaret(0, typed.isShift);
    case Key::End: return MoveCaret(count, typed.isShift);
    case Key::Backspace: return eraseOr(_caret - 1, _caret);
    case Key::Delete: return eraseOr(_caret, _caret + 1);
    case Key::Return: submitted.OnNext(_text); [[fallthrough]];
    case Key::Escape:
        // Unless a subscriber has selected another field.
        if (EventSystem::Current()->selected() == &Object()) EventSystem::Current()->selected(nullptr);
        return;
    default: break;
    }
    if (!typed.isControl) return;
    if (typed.key == Letter('A')) {
        _anchor = 0;
        MoveCaret(count, true);
    } else if (typed.key == Letter('V')) {
        Insert(Input::Get().clipboard());
    } else if ((typed.key == Letter('C') || typed.key == Letter('X')) && _caret != _anchor) {
        Input::Get().clipboard(Encode(Selected()));
        if (typed.key == Letter('X')) eraseOr(0, 0);
    }
}

} // namespace Engine
