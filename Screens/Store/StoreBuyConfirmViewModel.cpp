/*
 * Prepares a purchase confirmation by rerouting its buy button: a click there records consent and
 * closes the dialog, and the purchase itself is left to whoever reads isConfirmed.
 */
#include "Screens/Store/StoreBuyConfirmViewModel.h"

namespace Kvd::Store::View {

DESCRIBE(
    StoreBuyConfirmViewModel, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(product, buttonBuy, productName,
                                  itemName, itemCount, isSingleItem, showsRewards, isConfirmed) ACTIONS(Close))

StoreBuyConfirmViewModel::StoreBuyConfirmViewModel(
    Ibo::UI::DialogsStack stack, StoreProductId productId, StoreFactory store)
    : product(store->GetProduct(productId)), buttonBuy(store->GetBuyButton(productId)), _stack(stack),
      _productId(productId), _store(std::move(store)) {
    // With no reward items, _first keeps its default and itemName comes out empty.
    if (const auto items = product->productRef()->reward.GetItems(); !items.IsEmpty()) _first = items[0];
    buttonBuy->HandleBuyExternal([this] {
        // Tested before Close, which itself requests closing. A click after the product has gone
        // closes the dialog without confirming.
        if (!closeRequested()) _isConfirmed = true;
        Close();
    });
}

} // namespace Kvd::Store::View
