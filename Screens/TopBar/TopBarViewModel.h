#pragma once
#include "DI/OwnScope.h"
#include "Screens/TopBar/InventoryBarViewModel.h"

namespace Kvd::TopBar::View {

// The player's name, power and level.
class TopBarLevelInfoViewModel final : public Mvvm::IVersioned {
public:
    explicit TopBarLevelInfoViewModel(std::shared_ptr<MetaModel> meta) : _meta(std::move(meta)) {}

    int32_t version() const override { return _meta->version(); }
    String name() const;
    String heroIcon() const;
    // Power of the equipped hero in what he wears.
    int32_t gearScore() const;
    int32_t level() const;
    // Toward the next level, from 0 to 1.
    float progress() const;

private:
    const std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(TopBarLevelInfoViewModel)

// The strip over all screens between matches.
class TopBarViewModel final : public Mvvm::IVersioned {
public:
    TopBarViewModel(DialogsStack stack, std::shared_ptr<IRootViewModel> root,
        std::shared_ptr<TopBarConfigurationService> configurations,
        std::shared_ptr<InventoryBarItemViewModelFactory> makeItem, OwnScope scope)
        : levelInfo(std::make_shared<TopBarLevelInfoViewModel>(scope->Resolve<MetaModel>())),
          inventoryBarViewModel(
              std::make_shared<InventoryBarViewModel>(stack, configurations, std::move(makeItem), scope)),
          _stack(stack), _root(std::move(root)), _configurations(std::move(configurations)), _scope(scope) {}

    int32_t version() const override { return _root->version(); }
    bool isBackVisible() const;
    bool isBackHighlighted() const;
    bool isLevelInfoVisible() const { return IsConfigured(&TopBarConfigurationRef::isVisiblePlayerInfo); }
    bool isSettingsVisible() const { return IsConfigured(&TopBarConfigurationRef::isVisibleSettingsButton); }
    bool isSettingsBadgeActive() const;
    void OnShowSettings() const;
    // Does nothing in a game without profiles.
    void OnShowPlayerProfile() const;
    // Does what the back key does.
    void OnBack() { _root->TryInvokeBackButtonHandler(); }

    const std::shared_ptr<TopBarLevelInfoViewModel> levelInfo;
    const std::shared_ptr<InventoryBarViewModel> inventoryBarViewModel;

private:
    bool IsConfigured(bool TopBarConfigurationRef::* flag) const;

    DialogsStack _stack;
    std::shared_ptr<IRootViewModel> _root;
    std::shared_ptr<TopBarConfigurationService> _configurations;
    OwnScope _scope;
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

// Shows the top bar, once for each meta game; the task ends with it.
struct ShowTopBarWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::TopBar::View
