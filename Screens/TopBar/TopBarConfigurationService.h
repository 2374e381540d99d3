#pragma once
#include "Records/Forward/Game.h"
#include "Records/Interface.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::TopBar::View {

using Ibo::UI::DialogsStack;
using Ibo::UI::Root::IRootDialogData;
using Ibo::UI::Root::IRootViewModel;

// What the top bar shows over the window that lies right below it.
struct TopBarConfiguration {
    Ref<TopBarConfigurationRef> topBarConfigurationRef; // none for a window without one
    std::shared_ptr<Ibo::UI::Root::IAdditionalInventoryBarItemsSource> inventoryBarItemsSource;
    bool isBackForcedHidden = false;
    List<Mvvm::VersionSource> versions; // of all that its currencies depend on
};

class TopBarConfigurationService final {
public:
    TopBarConfigurationService(std::shared_ptr<IRootViewModel> root, Ref<GameConfigRef> config)
        : _root(root), _versions(root), _config(config) {}

    // Returns the configuration of the bar in this stack.
    const TopBarConfiguration& GetCurrentConfiguration(const DialogsStack& topBarDialogsStack);

private:
    std::shared_ptr<IRootViewModel> _root;
    Mvvm::VersionTracker _versions;
    Ref<GameConfigRef> _config;
    TopBarConfiguration _current;
};

// The topmost window below this stack; nullptr when there is none. Windows of these classes don't count.
std::shared_ptr<const IRootDialogData> GetTopDialogFromLowerStacks(
    const IRootViewModel& root, const DialogsStack& topStack, const std::vector<const Type*>& exceptTypes = {});

} // namespace Kvd::TopBar::View
