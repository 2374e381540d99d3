#include "Cheats/CheatTreeViewModel.h"

#include "RxMvvm/ObservableExtensions.h"

namespace Kvd::Cheats::Mvvm {

DESCRIBE(CheatTreeNodeViewModel, PROPERTIES(name, path, fullPath, isExpanded, canBeBookmarked, isBookmarked)
                                     PROPERTIES(hasChildren, content) ACTIONS(Expand, Bookmark, Navigate))
DESCRIBE(CheatTreeViewModel, PROPERTIES(displayAsList, bookmarkedOnly, currentPathNode, listNodes, canNavigateBack)
                                 ACTIONS(ToggleDisplayAsList, ToggleBookmarked, NavigateHome, NavigateBack))

constexpr const char* BookmarkOnlyKey = "cheat-tree-view-model-bookmark-only-key";

CheatTreeNodeViewModel::CheatTreeNodeViewModel(
    std::shared_ptr<ICheatViewTree> tree, int32_t nodeId, const CheatEditorServices& services)
    : name(tree->GetName(nodeId)), path(tree->GetPath(nodeId)), fullPath(tree->GetFullPath(nodeId)),
      _tree(std::move(tree)), _nodeId(nodeId),
      _following(_tree->changed().Subscribe([this, services] { Refresh(services); })) {}

void CheatTreeNodeViewModel::Refresh(const CheatEditorServices& services) {
    if (!_tree->Contains(_nodeId)) return;
    isExpanded.value(_tree->IsExpanded(_nodeId));
    canBeBookmarked.value(_tree->CanBeBookmarked(_nodeId));
    isBookmarked.value(_tree->IsBookmarked(_nodeId));
    hasChildren.value(_tree->HasChildren(_nodeId));
    if (const auto item = _tree->GetContent(_nodeId); std::exchange(_item, item) != item) {
        const auto command = std::dynamic_pointer_cast<const ICheatCommand>(item);
        content.value(command ? std::make_shared<CheatCommandViewModel>(command, services) : nullptr);
    }
}

static auto MakingNodes(std::shared_ptr<ICheatViewTree> tree, const CheatEditorServices& services) {
    return [=](int32_t id) { return std::make_shared<CheatTreeNodeViewModel>(tree, id, services); };
}

CheatTreeViewModel::CheatTreeViewModel(
    std::shared_ptr<ICheatViewTree> tree, const CheatEditorServices& services, std::shared_ptr<ILocalClientPrefs> prefs)
    : _tree(std::move(tree)), _prefs(std::move(prefs)), bookmarkedOnly(_prefs->GetBool(BookmarkOnlyKey)),
      currentPathNode(ReactiveEx::SwitchDisposable(
          _tree->changed().Select([this] { return _tree->selectedNodeId(); }).DistinctUntilChanged(),
          MakingNodes(_tree, services))),
      listNodes(Jub::RxMvvm::ToSelectionCollection(CombineLatest([this](Unit, bool, bool) { return FindListedIds(); },
                                                       _tree->changed(), bookmarkedOnly, displayAsList),
          MakingNodes(_tree, services))) {}

void CheatTreeViewModel::Dispose() {
    currentPathNode.Dispose();
    listNodes.Dispose();
}

void CheatTreeViewModel::ToggleBookmarked() const {
    bookmarkedOnly.value(!bookmarkedOnly.value());
    _prefs->SetBool(BookmarkOnlyKey, bookmarkedOnly.value());
}

List<int32_t> CheatTreeViewModel::FindListedIds() const {
    const bool isFlat = displayAsList.value();
    List<int32_t> listed;
    for (const int32_t id : isFlat ? _tree->TraverseDepthFirst() : _tree->GetChildren(_tree->selectedNodeId()))
        if ((!isFlat || _tree->HasContent(id)) && (!bookmarkedOnly.value() || _tree->IsBookmarked(id))) listed.Add(id);
    return listed;
}

} // namespace Kvd::Cheats::Mvvm
