#pragma once
#include "MatchCheats/CheatPopups.h"
#include "MatchCheats/MenuTree.h"

namespace Gameplay::Cheats::GameplayCheatsDialog {

// How a field is offered in the menu.
struct InputProfileAttribute {
    String label = nullptr;  // by default the field's name without a leading underscore
    String folder = nullptr; // by default the name of the owner's class
    double min = 0, max = 1;
    std::function<void()> onChanged; // called after every change
    std::function<void()> onInit;    // called once, before the value is read
};

enum class TreeMenuState { ShowAll, SetDockStatus };

// The cheat menu of a match: one folder at a time in pages, between two columns of docked entries that stay in view.
class GameplayCheatsDialog final {
public:
    using Items = List<std::shared_ptr<MenuTreeItem>>;
    using Popup = std::shared_ptr<Dialogs::CheatPopup>;
    static constexpr int32_t RowsPerPage = 10;

    GameplayCheatsDialog(std::shared_ptr<DockPrefs> dockPrefs, List<String> priorityFolders)
        : menuTree(std::move(dockPrefs), std::move(priorityFolders)) {}

    MenuTree menuTree;
    bool isShown = false; // the main block

    // Offers a field, which must outlive the dialog.
    template<class T>
    void AddField(const String& typeName, const String& name, T& field, InputProfileAttribute how = {}) {
        if (how.onInit) how.onInit();
        const String label = !how.label.IsNullOrEmpty() ? how.label : name.StartsWith("_") ? name.Substring(1) : name;
        const String folder = how.folder.IsNullOrEmpty() ? typeName : how.folder;
        const auto read = [&field] { return field; };
        const auto write = [&field, onChanged = how.onChanged](auto value) {
            field = static_cast<T>(value);
            if (onChanged) onChanged();
        };
        if constexpr (std::same_as<T, bool>)
            AddToggleItem(label, folder, read, write);
        else
            AddNumberItem(label, folder, how.min, how.max, std::integral<T>, read, write);
    }
    // A failure of the button is shown in a message box.
    std::shared_ptr<MethodItem> AddMethodItem(String label, const String& folderId, std::function<void()> onClick);
    std::shared_ptr<StringItem> AddStringItem(String text, String label, const String& folderId);
    std::shared_ptr<BoolItem> AddToggleItem(
        String label, const String& folderId, std::function<bool()> read, std::function<void(bool)> write);
    std::shared_ptr<NumberItem> AddNumberItem(String label, const String& folderId, double min, double max,
        bool isWhole, std::function<double()> read, std::function<void(double)> write);

    Popup ShowStringRequestDialog(
        String title, String text, std::function<void(String)> onOk, std::function<void()> onCancel = {});
    Popup ShowGenericMsgBoxDialog(String title, String msg, const std::vector<Dialogs::CheatPopup::Button>& buttons);

    // Title of the open folder.
    String menuTitle() const { return menuTree.currentFolder().label; }
    const Items& content() const;
    const Items& dockedContentRight() const { return _dockedRight; }
    const Items& dockedContentLeft() const { return _dockedLeft; }
    Popup popup() const { return _popup && !_popup->isDisposed() ? _popup : nullptr; }
    bool canGoBack() const { return menuTree.currentFolder().parent; }
    bool canPageLeft() const { return CurrentPage() > 0; }
    bool canPageRight() const { return CurrentPage() < LastPage(); }
    bool isDocking() const { return _menuState == TreeMenuState::SetDockStatus; }
    String changeStateButtonText() const { return isDocking() ? "Normal" : "Dock"; }

    void OnBack() { menuTree.SetParentFolderAsCurrent(); }
    void GoToMenuRoot() { menuTree.SetCurrentFolder(menuTree.rootFolder()); }
    void PageLeft() { SetPage(CurrentPage() - 1); }
    void PageRight() { SetPage(CurrentPage() + 1); }
    void OnChangeTreeMenuState() { SetMenuState(isDocking() ? TreeMenuState::ShowAll : TreeMenuState::SetDockStatus); }
    void OnCloseDialog();
    void ClearDocked();
    void ChangeLogVisibility();
    // Asks for a part of a label, and opens the page of the first entry that has it.
    // Repeating the search opens the next such entry.
    void Find();

    void SetPage(int32_t page) { menuTree.currentFolder().currentPage = std::clamp(page, 0, LastPage()); }
    void SetMenuState(TreeMenuState state);
    // Sorts the docked entries into the columns. While entries are being docked, call it in every frame.
    void RefreshDockedPart();

private:
    template<class T> std::shared_ptr<T> AddItem(const String& folderId, std::shared_ptr<T> item) {
        menuTree.AddItem(folderId, item);
        return item;
    }
    Items FindUndocked() const;
    int32_t LastPage() const { return std::max(FindUndocked().Count() - 1, 0) / RowsPerPage; }
    int32_t CurrentPage() const { return std::min(menuTree.currentFolder().currentPage, LastPage()); }
    void OpenNextMatch(const String& text);

    TreeMenuState _menuState = TreeMenuState::ShowAll;
    mutable Items _content;
    Items _dockedRight, _dockedLeft;
    Popup _popup;
    String _searchText = "";
    int32_t _searchRepeats = 0;
};
DESCRIBED(GameplayCheatsDialog)

} // namespace Gameplay::Cheats::GameplayCheatsDialog
