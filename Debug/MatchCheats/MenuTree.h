#pragma once
#include "MatchCheats/MenuItems.h"

namespace Gameplay::Cheats::GameplayCheatsDialog {

// The folders of the match's cheat menu. Paths are relative to the root "Main", with slashes: "Bots/Spawn".
class MenuTree final {
public:
    // Folders named in `priorityFolders` stand first, in that order.
    MenuTree(std::shared_ptr<DockPrefs> dockPrefs, List<String> priorityFolders);
    MenuTree(const MenuTree&) = delete;

    // Splits at slashes and backslashes, but not at the closing tags of rich text.
    static List<String> SplitPathWithHTMLTags(const String& path);

    FolderItem& rootFolder() const { return *_rootFolder; }
    FolderItem& currentFolder() const { return *_currentFolder; }
    void SetCurrentFolder(FolderItem& folder) { _currentFolder = &folder; }
    // The folder that is left starts at its first page next time.
    void SetParentFolderAsCurrent();

    // Creates the folders that are missing.
    FolderItem& GetFolder(const String& path);
    void AddItem(const String& folderPath, std::shared_ptr<MenuTreeItem> item);
    // Removes the item. If that empties the current folder, the folder goes too, and so on upward.
    void RemoveItem(MenuTreeItem& item);

    // Returns all entries and folders but the root, folder after folder.
    List<std::shared_ptr<MenuTreeItem>> GetAllMenuItems() const;
    void SetDockToggleVisibility(bool isVisible) const;

private:
    std::shared_ptr<FolderItem> MakeFolder(const String& label);

    const std::shared_ptr<DockPrefs> _dockPrefs;
    const List<String> _priorityFolders;
    const std::shared_ptr<FolderItem> _rootFolder = MakeFolder("Main");
    FolderItem* _currentFolder = _rootFolder.get();
};

} // namespace Gameplay::Cheats::GameplayCheatsDialog
