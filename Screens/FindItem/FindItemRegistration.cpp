#include "DI/BindDelegate.h"
#include "Inventory/InventoryModel.h"
#include "Records/GameConfig.h"
#include "Screens/FindItem/FindItemDialogViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::FindItem::Presentation {
namespace {

// The two ways into the dialog.
class FindItemDialogViewModelFactory final {
public:
    FindItemDialogViewModelFactory(
        std::shared_ptr<InventoryModel> inventory, ShowFindItemsDialog show, Ref<GameConfigRef> config)
        : _inventory(std::move(inventory)), _show(std::move(show)), _config(config->findItemConfig) {}

    // Lists the items of the price that the player can't pay, each with the count that he lacks.
    Async<> ShowMissingItems(const InventoryItemsPrice& price, const CancellationToken& token) const {
        InventoryTakeReport report;
        _inventory->FillDetailedTakeReport(price, report);
        InventoryRewards missing;
        for (const InventoryItemCountPair& pair : price.GetItems())
            if (const int64_t* count = report.missingItems().Find(pair.item->id)) missing._items.Add(pair.item, *count);
        return _show(_config->missingItemsTitle, std::move(missing), false, token);
    }

    Async<> ShowFindIn(Ref<InventoryRef> item, bool hideOutOfStockRetrievePlaces) const {
        InventoryRewards wanted;
        wanted._items.Add(item, 1);
        return _show(_config->findInTitle, std::move(wanted), hideOutOfStockRetrievePlaces, {});
    }

private:
    std::shared_ptr<InventoryModel> _inventory;
    ShowFindItemsDialog _show;
    Ref<FindItemConfigRef> _config;
};

void AddFindItemFeature(Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowFindItemsDialog, FindItemDialogViewModel>(scope, Ibo::UI::Root::Background::Blurred);
    scope.Bind<FindItemDialogViewModelFactory>();
    BindMethod<Ibo::UI::Meta::ShowMissingItems>(scope, &FindItemDialogViewModelFactory::ShowMissingItems);
    BindMethod<ShowFindIn>(scope, &FindItemDialogViewModelFactory::ShowFindIn);
}

const MetaScopeEntry findItemRegistration(AddFindItemFeature);

} // namespace
} // namespace Kvd::FindItem::Presentation
