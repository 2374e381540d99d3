#pragma once
#include "MatchCheats/DockPrefs.h"
#include "Streams/Subject.h"
#include "Text/Format.h"
#include "Types/List.h"
#include "Types/Type.h"

// The entries of the match's cheat menu. Each is the view model of its own row, which reads it in every frame.
namespace Gameplay::Cheats::GameplayCheatsDialog {

class FolderItem;

class MenuTreeItem {
public:
    explicit MenuTreeItem(String label) : label(std::move(label)) {}
    virtual ~MenuTreeItem() = default;

    const String label;
    FolderItem* parent = nullptr; // null for the root and for removed entries
    int32_t priority = 0;         // a higher one stands further up; 0 is none
    bool isDockToggleVisible = false;
    std::shared_ptr<DockPrefs> dockPrefs; // set by the tree

    String pathLabel() const { return label.Replace("/", "-"); }
    bool isDocked() const { return dockPrefs && dockPrefs->GetBoolean(DockKey()); }
    void isDocked(bool value) { dockPrefs->SetBoolean(DockKey(), value); }
    void ToggleDocked() { isDocked(!isDocked()); }

private:
    // Returns the path labels from the root on: "Main/CheatConfig/godMode_isDocked".
    String DockKey() const;
};
DESCRIBED(MenuTreeItem)

class FolderItem final : public MenuTreeItem {
public:
    FolderItem(String label, std::function<void(FolderItem&)> onOpen)
        : MenuTreeItem(std::move(label)), _onOpen(std::move(onOpen)) {}

    List<std::shared_ptr<MenuTreeItem>> childs;
    int32_t currentPage = 0;

    // Inserts the entry before the first one of a lower priority.
    void AddChild(std::shared_ptr<MenuTreeItem> item);
    void Open() { _onOpen(*this); }

private:
    std::function<void(FolderItem&)> _onOpen;
};
DESCRIBED(FolderItem)

// An entry that edits a value, which is read from its owner and written to it at once.
template<class T> class ValueItem : public MenuTreeItem {
public:
    ValueItem(String label, std::function<T()> read, std::function<void(T)> write)
        : MenuTreeItem(std::move(label)), _read(std::move(read)), _write(std::move(write)) {}

    // Emits each value that the developer sets, for subscribers that forward it to a server.
    const Subject<T> sendToServer;

    T value() const { return _read(); }
    void value(T changed) {
        if (changed == value()) return;
        _write(changed);
        sendToServer.OnNext(changed);
    }

private:
    std::function<T()> _read;
    std::function<void(T)> _write;
};

struct BoolItem final : ValueItem<bool> {
    using ValueItem::ValueItem;
};
DESCRIBED(BoolItem)

// Edits a float or an integer with a slider and a text field.
class NumberItem final : public ValueItem<double> {
public:
    using ValueItem::ValueItem;

    double min = 0, max = 1;
    bool isWhole = false;

    // Position of the slider, from 0 at `min` to 1 at `max`. Whole numbers round half to even.
    float sliderPosition() const { return max > min ? std::clamp((value() - min) / (max - min), 0.0, 1.0) : 0; }
    void sliderPosition(float position);
    // A typed number may lie outside the range. A text that is no number changes nothing. A whole number counts when
    // the developer has left the field, so that 30 isn't 3 first.
    String text() const { return _typedAt == value() ? _typed : ToText(float(value())); }
    void text(const String& typed);
    void EndTyping();

private:
    void TakeTyped();

    String _typed;
    std::optional<double> _typedAt; // the value to which the typed text belongs
};
DESCRIBED(NumberItem)

// A line of text.
struct StringItem final : MenuTreeItem {
    StringItem(String label, String text) : MenuTreeItem(std::move(label)), Value(std::move(text)) {}

    String Value;
};
DESCRIBED(StringItem)

// A button.
class MethodItem final : public MenuTreeItem {
public:
    MethodItem(String label, std::function<void()> onOpen)
        : MenuTreeItem(std::move(label)), _onOpen(std::move(onOpen)) {}

    // Calls a copy of the callback, which may remove this entry.
    void Open() const { std::function{_onOpen}(); }

private:
    std::function<void()> _onOpen;
};
DESCRIBED(MethodItem)

} // namespace Gameplay::Cheats::GameplayCheatsDialog
