#pragma once
#include "Screens/TopBar/InventoryBarViewModel.h"

namespace Kvd::TopBar::View {

// The strip over all screens between matches.
class TopBarViewModel final : public Mvvm::IVersioned {
public:
    TopBarViewModel(DialogsStack stack, std::shared_ptr<IRootViewModel> root,
        std::shared_ptr<TopBarConfigurationService> configurations,
        std::shared_ptr<InventoryBarItemViewModelFactory> makeItem)
        : inventoryBarViewModel(std::make_shared<InventoryBarViewModel>(stack, configurations, std::move(makeItem))),
          _stack(stack), _root(std::move(root)), _configurations(std::move(configurations)) {}

    int32_t version() const override { return _root->version(); }
    bool isBackVisible() const;
    // As the back key.
    void OnBack() { _root->TryInvokeBackButtonHandler(); }

    const std::shared_ptr<InventoryBarViewModel> inventoryBarViewModel;

private:
    DialogsStack _stack;
    std::shared_ptr<IRootViewModel> _root;
    std::shared_ptr<TopBarConfigurationService> _configurations;
};
DESCRIBED(TopBarViewModel)

struct TopBarViewModelFactory : std::function<std::shared_ptr<TopBarViewModel>(DialogsStack topBarDialogsStack)> {
    using function::function;
};

class TopBarWindowViewModel final : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
public:
    explicit TopBarWindowViewModel(std::shared_ptr<TopBarViewModelFactory> makeTopBar)
        : topBarViewModel((*makeTopBar)(dialogsStack())) {}

    DialogsStack dialogsStack() const override { return DialogsStack::topbar; }
    bool OnBackButtonPressed() override { return false; }

    const std::shared_ptr<TopBarViewModel> topBarViewModel;
};
DESCRIBED(TopBarWindowViewModel)

// Once for each meta game; the task ends with it.
struct ShowTopBarWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::TopBar::View
