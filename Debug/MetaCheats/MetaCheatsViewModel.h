#pragma once
#include "Cheats/CheatTreeViewModel.h"

namespace Kvd::Ibo::UI::Meta {

// The cheat window of the meta game. The back-quote key, three fingers or its button open and close it.
class MetaCheatsViewModel final : public IDisposable {
public:
    using Tree = std::shared_ptr<Cheats::Mvvm::ICheatTreeViewModel>;

    MetaCheatsViewModel(const Observable<bool>& gameStarted, std::shared_ptr<Cheats::ICheatViewTree> viewTree,
        Cheats::Mvvm::CheatTreeViewModelFactory treeFactory, const Observable<>& toggleExternal);
    ~MetaCheatsViewModel() override { Dispose(); }
    void Dispose() override { _disposables.Dispose(); }

    const ReactiveProperty<bool> cheatsMenuVisible;
    const ReadOnlyReactiveProperty<bool> cheatsButtonVisible;
    const ReadOnlyReactiveProperty<Tree> tree; // null while the menu is closed

    void Toggle() const { cheatsMenuVisible.value(!cheatsMenuVisible.value()); }

private:
    CompositeDisposable _disposables;
};
DESCRIBED(MetaCheatsViewModel)

} // namespace Kvd::Ibo::UI::Meta
