#include "MetaCheats/MetaCheatsViewModel.h"

#include "Input/Input.h"
#include "RxMvvm/ObservableExtensions.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(
    MetaCheatsViewModel, BASE(IDisposable) PROPERTIES(cheatsMenuVisible, cheatsButtonVisible, tree) ACTIONS(Toggle))

MetaCheatsViewModel::MetaCheatsViewModel(const Observable<bool>& gameStarted,
    std::shared_ptr<Cheats::ICheatViewTree> viewTree, Cheats::Mvvm::CheatTreeViewModelFactory treeFactory,
    const Observable<>& toggleExternal)
    : cheatsButtonVisible(
          ReactiveEx::And(cheatsMenuVisible.Select(std::logical_not()), gameStarted.Select(std::logical_not()))),
      tree(ReactiveEx::SwitchDisposable(
          cheatsMenuVisible, [=](bool isVisible) { return isVisible ? treeFactory(viewTree) : nullptr; })) {
    Input::Get().multiTouchEnabled = true;
    const auto isPressed = [] { return Input::Get().Touches().size() >= 3 || Input::Get().IsDown(Key::BackQuote); };
    const auto presses = Application::Get().Frames(Phase::End).Select(isPressed).DistinctUntilChanged();
    _disposables.Add(presses.Where(std::identity()).Subscribe([this] { Toggle(); }));
    _disposables.Add(toggleExternal.Subscribe([this] { Toggle(); }));
    _disposables.Add(gameStarted.Where(std::identity()).Subscribe([this] { cheatsMenuVisible.value(false); }));
    _disposables.Add(cheatsButtonVisible);
    _disposables.Add(tree);
}

} // namespace Kvd::Ibo::UI::Meta
