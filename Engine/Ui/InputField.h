#pragma once
#include "Scene/Event.h"
#include "Ui/Label.h"
#include "Ui/Selectable.h"

namespace Engine {

// A line of text that the player edits while it is selected. Its text is marked at first, so that typing replaces it.
class InputField final : public Selectable, public ITypingHandler, public IBeginDragHandler, public IDragHandler {
public:
    // The text; never absent.
    const String& text() const { return _text; }
    void text(const String& value);
    // Emits each change, by the player or by code.
    Event<String> valueChanged;
    // Emits when Return is pressed.
    Event<String> submitted;
    // Emits when the player leaves the field, also by Return.
    Event<String> editingEnded;

    // What shows the text. If it stands in a mask, a long text moves so that the caret can be seen.
    Handle<Label> textLabel;
    // Shown while there is no text.
    Handle<Graphic> placeholder;
    int32_t characterLimit = 0; // 0 for none
    // How many characters are before the caret.
    int32_t caretPosition() const { return _caret; }
    void caretPosition(int32_t value) { MoveCaret(value, false); }
    // What to put in for a character that is typed at this place in the text; 0 refuses it.
    std::function<char32_t(const String& text, int32_t index, char32_t character)> validate;

private:
    void OnEnable() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnTyped(const Typed& typed) override;

    void PressKey(const Typed& typed);
    void Insert(std::string_view text);
    void Erase(int32_t from, int32_t to);
    void Replace(std::u32string characters);
    // Moves the caret, and the other end of the selection unless that is extended.
    void MoveCaret(int32_t index, bool extendsSelection);
    int32_t IndexAt(Vector2 screenPoint) const;
    float PositionOf(int32_t index) const;
    std::u32string Selected() const;
    void Show();
    void ScrollTo(float scrolled); // so many units of the text are hidden on the left
    Async<> Blink();

    String _text = "";
    std::u32string _characters;
    int32_t _caret = 0, _anchor = 0; // characters before the two ends of the selection
    bool _wasPressed = false;        // since it was selected; a finger's first press leaves the text marked
    float _scrolled = 0;             // as far as the caret needs to stay in sight
    int32_t _blinks = 0;
    Handle<Graphic> _caretGraphic, _selectionGraphic;
};
DESCRIBED(InputField)

} // namespace Engine
