#pragma once
#include "Cheats/CheatCommand.h"
#include "Cheats/CheatPrefs.h"
#include "Streams/BehaviorSubject.h"

namespace Kvd::Cheats {

// Arranges a provider's items in folders by their dotted paths, and keeps the menu's state: the open folder with its
// history, the expanded commands and the bookmarks. A node's id is the hash of its full path. Queries throw a
// KeyNotFoundException for an id that is not in the tree, and the first one after a change throws if two items have the
// same full path.
class CheatViewTree final : public IDisposable {
public:
    CheatViewTree(std::shared_ptr<ICheatItemProvider> provider, std::shared_ptr<ICheatPrefs> prefs);
    void Dispose() override { _disposables.Dispose(); }

    static int32_t HashPath(std::string_view fullPath);

    // Notifies each new subscriber at once, and then after every change.
    const Observable<>& changed() const { return _changed; }
    int32_t rootNodeId() const { return HashPath(RootName); }
    // The open folder. If its items have gone, the nearest folder above it that still exists.
    int32_t selectedNodeId();
    bool Contains(int32_t nodeId) { return Nodes().Contains(nodeId); }

    bool CanBeBookmarked(int32_t nodeId) { return HasContent(nodeId); }
    void SetBookmarked(int32_t nodeId, bool value);
    // A folder counts as bookmarked while a node below it is.
    bool IsBookmarked(int32_t nodeId);

    void NavigateTo(int32_t nodeId);
    bool CanNavigateBack() const { return _selectedPaths.size() > 1; }
    void NavigateBack();

    bool IsExpandable(int32_t nodeId) { return HasContent(nodeId); }
    bool IsExpanded(int32_t nodeId) const { return _expandedIds.Contains(nodeId); }
    void SetExpanded(int32_t nodeId, bool value);

    bool HasChildren(int32_t nodeId) { return !Nodes().Get(nodeId).children.empty(); }
    std::vector<int32_t> GetChildren(int32_t nodeId) { return Nodes().Get(nodeId).children; }
    String GetName(int32_t nodeId) { return Nodes().Get(nodeId).name; }
    // Returns the full path of the parent; empty for the root.
    String GetPath(int32_t nodeId);
    String GetFullPath(int32_t nodeId) { return Nodes().Get(nodeId).fullPath; }
    bool HasContent(int32_t nodeId) { return GetContent(nodeId) != nullptr; }
    std::shared_ptr<const ICheatItem> GetContent(int32_t nodeId) { return Nodes().Get(nodeId).content; }

    // Returns all ids in pre-order: the root first, and each node before its children.
    std::vector<int32_t> TraverseDepthFirst();

private:
    static constexpr const char *RootName = "root", *BookmarksKey = "bookmarkedIds";

    struct Node {
        String name, fullPath;
        std::optional<int32_t> parent;
        std::vector<int32_t> children; // in order of first appearance
        std::shared_ptr<const ICheatItem> content;
        int32_t bookmarkedChildCounter = 0;
    };

    // Rebuilds the nodes first if the items have changed.
    Map<int32_t, Node>& Nodes();
    void AddItem(const std::shared_ptr<const ICheatItem>& item);
    void BuildNodesAlong(std::string_view fullPath);
    void CountInAncestors(int32_t nodeId, int32_t change);

    const std::shared_ptr<ICheatItemProvider> _provider;
    const std::shared_ptr<ICheatPrefs> _prefs;
    const BehaviorSubject<> _changed{Unit()};
    std::vector<String> _selectedPaths{RootName}; // the history; never empty
    Set<int32_t> _bookmarkedIds, _expandedIds;
    Map<int32_t, Node> _nodes;
    CheatItems _items;
    bool _isDirty = true;
    CompositeDisposable _disposables;
};
using ICheatViewTree = CheatViewTree;

} // namespace Kvd::Cheats
