/*
 * Presents a store category as a tab and ties its selection to the tutorial's notion of what is
 * visible. A click only calls onSelect; the owner answers by setting isSelected, which also takes
 * or drops the visibility token. The remaining state is read from the store on demand.
 */
#pragma once
#include "Screens/Store/StoreViewModelsFactory.h"

namespace Kvd::Store::View {

// The tab of a category.
class StoreCategoryViewModel final : public Mvvm::IVersioned {
public:
    StoreCategoryViewModel(StoreFactory store, Ref<StoreCategoryRef> category)
        : categoryRef(category), name(category->lidName), _store(std::move(store)) {}

    // Selection is local and doesn't move the store's version, so a counter of its own is added:
    // store version 40 with 2 selection changes gives 42.
    int32_t version() const override { return _store->version() + _version; }

    String icon() const { return categoryRef->icon; }
    bool badgeVisible() const { return _store->storeModel->IsNew(categoryRef); }
    bool isHighlighted() const { return _store->uiModel->IsElementHighlighted(Element()); }
    bool isSelected() const { return _isSelected; }
    void isSelected(bool isSelected) {
        _isSelected = isSelected;
        // Without this step, views that compare versions would miss the new selection.
        _version++;
        isSelected ? CreateElementVisibleToken() : DisposeElementVisibleToken();
    }
    // What a click on the tab does.
    void Select() const {
        // Does nothing until the owner has set a handler, and doesn't change isSelected by itself.
        if (onSelect) onSelect();
    }

    // Makes a token; while it is held, the tutorial counts the category as visible.
    void CreateElementVisibleToken() {
        // A token already held is kept, so selecting the tab twice registers the element once.
        if (!_elementVisibleToken) _elementVisibleToken = _store->uiModel->OnElementVisible(Element());
    }
    void DisposeElementVisibleToken() { _elementVisibleToken.reset(); }

    const Ref<StoreCategoryRef> categoryRef;
    const LocalizedStringId name;
    std::function<void()> onSelect;

private:
    UIElementId Element() const { return UIElementIdFactory::StoreCategory(categoryRef); }

    const StoreFactory _store;
    // Empty while the tab isn't selected, unless a caller has created a token directly.
    std::optional<Disposable> _elementVisibleToken;
    int32_t _version = 0;
    bool _isSelected = false;
};
DESCRIBED(StoreCategoryViewModel)

} // namespace Kvd::Store::View

using Kvd::Store::View::StoreCategoryViewModel;
