#pragma once
#include "Bindings/ViewBinder.h"
#include "Mvvm/CollectionAdapter.h"

namespace Kvd::Mvvm {

// Binds the items of a collection to views that already stand in the template, one each. The collection must be empty
// or have exactly as many items as there are views. InplaceItemsListViewListBinding feeds it. Not used by the game.
class InplaceItemsListView final : public Component {
public:
    List<Handle<SceneObject>> _targets;

    // The context must stay as long as the items.
    void Show(std::shared_ptr<CollectionAdapter> items, const BindingContext* context);
    // Rebinds all views if the items have changed, and else updates them.
    void UpdateSubviews();

private:
    void OnEnable() override { UpdateSubviews(); }
    bool ShowsCurrentItems() const;
    void Unbind();

    std::shared_ptr<CollectionAdapter> _itemsSource;
    const BindingContext* _context = nullptr;
    std::vector<BindingSource> _items;
    BindingHandle _views;
};
DESCRIBED(InplaceItemsListView)

} // namespace Kvd::Mvvm
