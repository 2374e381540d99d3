/*
 * Builds the tree lazily from the provider's latest items. A new list only marks the nodes dirty,
 * and the next query that goes through Nodes() rebuilds them. History, bookmarks and expanded ids
 * live outside the nodes, as paths and path hashes, so they survive each rebuild. Changes of that
 * state notify the subscribers.
 */
#include "Cheats/CheatViewTree.h"

#include "Text/Format.h"
#include "Types/Utf8.h"

namespace Kvd::Cheats {

CheatViewTree::CheatViewTree(std::shared_ptr<ICheatItemProvider> provider, std::shared_ptr<ICheatPrefs> prefs)
    : _provider(std::move(provider)), _prefs(std::move(prefs)) {
    for (const int32_t id : _prefs->GetIntArray(BookmarksKey)) _bookmarkedIds.Add(id);
    // The handler does not build anything, so an exception about two items with one path reaches
    // whoever queries the tree next.
    _disposables.Add(_provider->items().Subscribe([this](const CheatItems& items) {
        _items = items;
        _isDirty = true;
        _changed.OnNext();
    }));
    _disposables.Add(_changed);
}

int32_t CheatViewTree::HashPath(std::string_view fullPath) {
    uint32_t hash = 0;
    // Unsigned arithmetic makes the overflow wrap. The products are formed before the XOR: for
    // "A", unit 65 gives 65 | 65 << 16 = 4259905, and times 9547 modulo 2^32 that is 2014607371.
    // Bookmarks are saved as these ids, so another formula would orphan them.
    for (const uint32_t unit : Utf8::ToUtf16(fullPath)) hash = hash * 1231 ^ (unit | unit << 16) * 9547;
    return int32_t(hash);
}

int32_t CheatViewTree::selectedNodeId() {
    // With "root.A.B" gone, this tries "root.A" and then "root", which has no dot and ends the
    // loop. The history keeps the full path, so the folder is open again if its items return.
    std::string_view path = _selectedPaths.back();
    while (!Contains(HashPath(path)) && path.find('.') != path.npos) path = path.substr(0, path.rfind('.'));
    return HashPath(path);
}

void CheatViewTree::SetBookmarked(int32_t nodeId, bool value) {
    // HasContent must come first: it brings the nodes up to date. A rebuild after the id was added
    // would count the new bookmark itself, and the next line would count it twice. An unchanged
    // set ends here without saving.
    if (!HasContent(nodeId) || !(value ? _bookmarkedIds.Add(nodeId) : _bookmarkedIds.Remove(nodeId))) return;
    CountInAncestors(nodeId, value ? 1 : -1);
    std::vector<int32_t> ids;
    for (const int32_t id : _bookmarkedIds) ids.push_back(id);
    _prefs->SetIntArray(BookmarksKey, std::move(ids));
    _changed.OnNext();
}

bool CheatViewTree::IsBookmarked(int32_t nodeId) {
    return Nodes().Get(nodeId).bookmarkedChildCounter > 0 || _bookmarkedIds.Contains(nodeId);
}

void CheatViewTree::NavigateTo(int32_t nodeId) {
    if (!Contains(nodeId)) throw ArgumentException(Format("Invalid nodeId {0}", nodeId), "nodeId");
    if (nodeId == HashPath(_selectedPaths.back())) return;
    // The history stores paths, since an id alone could not lead to the parent of a vanished
    // folder.
    _selectedPaths.push_back(GetFullPath(nodeId));
    _changed.OnNext();
}

void CheatViewTree::NavigateBack() {
    if (!CanNavigateBack()) return;
    _selectedPaths.pop_back();
    _changed.OnNext();
}

void CheatViewTree::SetExpanded(int32_t nodeId, bool value) {
    if (value ? _expandedIds.Add(nodeId) : _expandedIds.Remove(nodeId)) _changed.OnNext();
}

String CheatViewTree::GetPath(int32_t nodeId) {
    const std::optional<int32_t> parent = Nodes().Get(nodeId).parent;
    return parent ? GetFullPath(*parent) : "";
}

std::vector<int32_t> CheatViewTree::TraverseDepthFirst() {
    std::vector<int32_t> visited, waiting{rootNodeId()};
    while (!waiting.empty()) {
        visited.push_back(waiting.back());
        waiting.pop_back();
        const std::vector<int32_t>& children = Nodes().Get(visited.back()).children;
        // Children go on the stack in reverse, so the first is popped first: for children 1, 2 the
        // stack receives 2, 1.
        waiting.insert(waiting.end(), children.rbegin(), children.rend());
    }
    return visited;
}

Map<int32_t, CheatViewTree::Node>& CheatViewTree::Nodes() {
    if (!std::exchange(_isDirty, false)) return _nodes;
    _nodes.Clear();
    // The root exists even without items; selectedNodeId relies on it.
    BuildNodesAlong(RootName);
    for (const auto& item : _items) AddItem(item);
    // Fresh nodes count from zero. A bookmark whose item is absent stays in the set and counts
    // again once the item is back.
    for (const int32_t id : _bookmarkedIds)
        if (_nodes.Contains(id)) CountInAncestors(id, 1);
    return _nodes;
}

void CheatViewTree::AddItem(const std::shared_ptr<const ICheatItem>& item) {
    const bool isAtTop = item->path.IsNullOrEmpty() || item->path == RootName;
    // Path "A.B" and name "C" give "root.A.B.C"; an empty path gives "root.C".
    const String fullPath = Format("{0}{1}.{2}", RootName, isAtTop ? "" : "." + item->path, item->name);
    BuildNodesAlong(fullPath);
    Node& node = _nodes.Get(HashPath(fullPath));
    if (node.content)
        throw InvalidOperationException(Format("Couldn't add {0} because node with name {0} and path {1} already has "
                                               "item {2}. Ensure that all items within same path has unique name",
            item->name, item->path, node.content->name));
    node.content = item;
}

// For "root.A" this adds "root" and then "root.A", skipping nodes that exist. Only a new node is
// entered with its parent, so no child is listed twice.
void CheatViewTree::BuildNodesAlong(std::string_view fullPath) {
    std::optional<int32_t> parent;
    for (size_t start = 0; start < fullPath.size();) {
        const size_t end = std::min(fullPath.find('.', start), fullPath.size());
        const int32_t id = HashPath(fullPath.substr(0, end));
        if (!_nodes.Contains(id)) {
            _nodes.Add(id, {fullPath.substr(start, end - start), fullPath.substr(0, end), parent});
            if (parent) _nodes.Get(*parent).children.push_back(id);
        }
        parent = id;
        start = end + 1;
    }
}

void CheatViewTree::CountInAncestors(int32_t nodeId, int32_t change) {
    // Uses _nodes directly, because Nodes() calls this during a rebuild. The node's own counter
    // stays untouched.
    for (std::optional<int32_t> id = _nodes.Get(nodeId).parent; id; id = _nodes.Get(*id).parent)
        _nodes.Get(*id).bookmarkedChildCounter += change;
}

} // namespace Kvd::Cheats
