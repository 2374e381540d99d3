#include "Bindings/InplaceItemsListView.h"

#include "Bindings/ItemsBindings.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(InplaceItemsListView, BASE(Component) FIELDS(_targets))

void InplaceItemsListView::Show(std::shared_ptr<CollectionAdapter> items, const BindingContext* context) {
    _itemsSource = std::move(items);
    if (std::exchange(_context, context) != context) Unbind();
    UpdateSubviews();
}

void InplaceItemsListView::UpdateSubviews() {
    if (!IsActive()) return;
    if (_itemsSource) _itemsSource->Update();
    if (ShowsCurrentItems()) return _views.Update();
    Unbind();
    const int32_t count = _itemsSource ? _itemsSource->Count() : 0;
    if (count != 0 && count != _targets.Count())
        throw InvalidOperationException(
            Format("sourceCount ({0}) not equals to targetsCount ({1})", count, _targets.Count()));
    for (int32_t i = 0; i < count; i++) {
        _items.emplace_back(_itemsSource->GetItem(i));
        _views.Add(BindView(*_targets[i], _items.back(), *_context));
    }
}

bool InplaceItemsListView::ShowsCurrentItems() const {
    if (std::ssize(_items) != (_itemsSource ? _itemsSource->Count() : 0)) return false;
    for (int32_t i = 0; i < std::ssize(_items); i++)
        if (_items[i] != BindingSource(_itemsSource->GetItem(i))) return false;
    return true;
}

void InplaceItemsListView::Unbind() {
    _views = {};
    _items.clear();
}

namespace Bindings {

// Not used by the game.
struct InplaceItemsListViewListBinding final : ItemsSourceBinding<InplaceItemsListView> {};
DESCRIBE(InplaceItemsListViewListBinding, BASE(BindingElement) FIELDS(target))

} // namespace Bindings

} // namespace Kvd::Mvvm
