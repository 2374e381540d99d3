#pragma once
#include "Ui/Button.h"
#include "Ui/Image.h"
#include "Ui/Label.h"

namespace Engine {

struct DropdownOption {
    String text;
    Handle<Sprite> image;
};
DESCRIBED(DropdownOption)

// Shows one of several options; a click opens the list of all.
class Dropdown final : public Selectable, public IPointerClickHandler, public ISubmitHandler, public ICancelHandler {
public:
    const List<DropdownOption>& options() const { return _options; }
    // The index stays as it is.
    void options(const List<DropdownOption>& value);
    // Index of the chosen option, or -1. It stays within the options.
    int32_t value() const { return _value; }
    void value(int32_t value);
    // Emits each change, by the player or by code.
    Event<int32_t> valueChanged;

    // What shows the chosen option.
    Handle<Label> captionText;
    Handle<Image> captionImage;
    // The list, which is switched off while it is closed, and the button in it that is copied for each option: the
    // first label and the first image below it show the option.
    Handle<RectTransform> list;
    Handle<Button> item;

    bool IsOpen() const { return _isOpen; }
    void Open();
    void Close();

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnSubmit() override;
    void OnCancel() override { Close(); }

    void ShowCaption() const;

    List<DropdownOption> _options;
    int32_t _value = 0;
    bool _isOpen = false;
    Handle<SceneObject> _blocker; // catches a press beside the list
    std::vector<Handle<SceneObject>> _items;
    CompositeDisposable _clicks;
};
DESCRIBED(Dropdown)

} // namespace Engine
