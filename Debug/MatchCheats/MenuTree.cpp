#include "MatchCheats/MenuTree.h"

#include "Text/Format.h"

namespace Gameplay::Cheats::GameplayCheatsDialog {

MenuTree::MenuTree(std::shared_ptr<DockPrefs> dockPrefs, List<String> priorityFolders)
    : _dockPrefs(std::move(dockPrefs)), _priorityFolders(std::move(priorityFolders)) {}

List<String> MenuTree::SplitPathWithHTMLTags(const String& path) {
    List<String> segments;
    for (const String& segment : path.Replace("\\", "/").Replace("</", "<\\").Split("/"))
        if (!segment.IsNullOrEmpty()) segments.Add(segment.Replace("<\\", "</"));
    if (segments.IsEmpty())
        throw InvalidOperationException(
            Format("{0}.GetFolder() >> cannot parse folder location '{1}'", "MenuTree", path));
    return segments;
}

std::shared_ptr<FolderItem> MenuTree::MakeFolder(const String& label) {
    const auto folder = std::make_shared<FolderItem>(label, [this](FolderItem& opened) { SetCurrentFolder(opened); });
    if (const int32_t index = _priorityFolders.IndexOf(label); index >= 0)
        folder->priority = _priorityFolders.Count() - index;
    return folder;
}

void MenuTree::SetParentFolderAsCurrent() {
    _currentFolder->currentPage = 0;
    if (_currentFolder->parent) _currentFolder = _currentFolder->parent;
}

FolderItem& MenuTree::GetFolder(const String& path) {
    FolderItem* folder = _rootFolder.get();
    for (const String& segment : SplitPathWithHTMLTags(path)) {
        const auto known = std::ranges::find_if(folder->childs,
            [&](const auto& child) { return child->label == segment && dynamic_cast<FolderItem*>(child.get()); });
        const auto child =
            known == folder->childs.end() ? MakeFolder(segment) : static_pointer_cast<FolderItem>(*known);
        if (!child->parent) folder->AddChild(child);
        folder = child.get();
    }
    return *folder;
}

void MenuTree::AddItem(const String& folderPath, std::shared_ptr<MenuTreeItem> item) {
    item->dockPrefs = _dockPrefs;
    GetFolder(folderPath).AddChild(std::move(item));
}

void MenuTree::RemoveItem(MenuTreeItem& item) {
    FolderItem* const parent = item.parent;
    if (!parent) return;
    for (const MenuTreeItem* open = _currentFolder; open; open = open->parent)
        if (open == &item) _currentFolder = parent;
    item.parent = nullptr;
    parent->childs.RemoveAt(
        std::ranges::find(parent->childs, &item, &std::shared_ptr<MenuTreeItem>::get) - parent->childs.begin());
    if (parent == _currentFolder && parent->childs.IsEmpty()) RemoveItem(*parent);
}

List<std::shared_ptr<MenuTreeItem>> MenuTree::GetAllMenuItems() const {
    List<std::shared_ptr<MenuTreeItem>> all = _rootFolder->childs.Clone();
    for (int32_t i = 0; i < all.Count(); i++)
        if (const auto folder = std::dynamic_pointer_cast<FolderItem>(all[i])) all.AddRange(folder->childs);
    return all;
}

void MenuTree::SetDockToggleVisibility(bool isVisible) const {
    for (const auto& item : GetAllMenuItems()) item->isDockToggleVisible = isVisible && item->dockPrefs;
}

} // namespace Gameplay::Cheats::GameplayCheatsDialog
