#pragma once
#include "Cheats/CheatCommandViewModel.h"
#include "Cheats/CheatViewTree.h"
#include "Rules/ILocalClientPrefs.h"
#include "RxMvvm/SelectionCollection.h"

namespace Kvd::Cheats::Mvvm {

// One folder or command of the cheat tree. It keeps its last values once its node has gone.
class CheatTreeNodeViewModel final : public IDisposable {
public:
    CheatTreeNodeViewModel(std::shared_ptr<ICheatViewTree> tree, int32_t nodeId, const CheatEditorServices& services);
    void Dispose() override { _following.Dispose(); }

    const String name, path, fullPath;
    const ReactiveProperty<bool> isExpanded, canBeBookmarked, isBookmarked, hasChildren;
    const ReactiveProperty<std::shared_ptr<CheatCommandViewModel>> content; // null for a folder

    void Expand() const { _tree->SetExpanded(_nodeId, !_tree->IsExpanded(_nodeId)); }
    void Bookmark() const { _tree->SetBookmarked(_nodeId, !_tree->IsBookmarked(_nodeId)); }
    void Navigate() const { std::shared_ptr(_tree)->NavigateTo(_nodeId); }

private:
    void Refresh(const CheatEditorServices& services);

    const std::shared_ptr<ICheatViewTree> _tree;
    const int32_t _nodeId;
    std::shared_ptr<const ICheatItem> _item;
    Disposable _following;
};
DESCRIBED(CheatTreeNodeViewModel)

// The cheat menu: the children of the open folder, or a flat list of all commands; either only with bookmarks.
class CheatTreeViewModel final : public IDisposable {
public:
    using Node = std::shared_ptr<CheatTreeNodeViewModel>;

    CheatTreeViewModel(std::shared_ptr<ICheatViewTree> tree, const CheatEditorServices& services,
        std::shared_ptr<ILocalClientPrefs> prefs);
    ~CheatTreeViewModel() override { Dispose(); }
    void Dispose() override;

private:
    const std::shared_ptr<ICheatViewTree> _tree;
    const std::shared_ptr<ILocalClientPrefs> _prefs;

public:
    const ReactiveProperty<bool> displayAsList, bookmarkedOnly;
    const ReadOnlyReactiveProperty<Node> currentPathNode;
    const Jub::RxMvvm::SelectionCollection<Node> listNodes;

    bool canNavigateBack() const { return _tree->CanNavigateBack(); }
    void ToggleDisplayAsList() const { displayAsList.value(!displayAsList.value()); }
    void ToggleBookmarked() const;
    void NavigateHome() const { _tree->NavigateTo(_tree->rootNodeId()); }
    void NavigateBack() const { _tree->NavigateBack(); }

private:
    List<int32_t> FindListedIds() const;
};
DESCRIBED(CheatTreeViewModel)
using ICheatTreeViewModel = CheatTreeViewModel;

struct CheatTreeViewModelFactory
    : std::function<std::shared_ptr<ICheatTreeViewModel>(std::shared_ptr<ICheatViewTree>)> {
    using function::function;
};

} // namespace Kvd::Cheats::Mvvm
