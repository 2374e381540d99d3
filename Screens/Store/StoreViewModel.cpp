#include "Screens/Store/StoreViewModel.h"

#include "Diagnostics/Log.h"

namespace Kvd::Store::View {

DESCRIBE(StoreCategoryViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(categoryRef, name, icon, badgeVisible, isHighlighted, isSelected) ACTIONS(Select))
DESCRIBE(StoreViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(is3DBackgroundEnabled, categoryItems,
        lastVisibleCategoryItemIndex, isLastCategoryItemVisible, selectedCategoryIndex, categoryScrollIndex, page)
        ACTIONS(ShowLastCategory, Close) IMMUTABLE(is3DBackgroundEnabled, categoryItems)
            VOLATILE(isLastCategoryItemVisible))

StoreViewModel::StoreViewModel(DialogsStack stack, std::optional<StoreProductId> productId, StoreFactory store,
    std::shared_ptr<FeatureToggles> toggles)
    : is3DBackgroundEnabled(toggles->use3DBackground()),
      categoryItems(Collection<StoreCategoryViewModel>::element_type::Create([this] { return GetVisibleCategories(); },
          [this](Ref<StoreCategoryRef> category) { return MakeTab(category); }, store->meta)),
      _stack(stack), _store(std::move(store)) {
    if (productId) ShowProduct(*productId);
    if (!_page && categoryItems->Count() > 0) selectedCategoryIndex(0);
}

List<Ref<StoreCategoryRef>> StoreViewModel::GetVisibleCategories() const {
    const StoreCatalogRules& catalog = _store->catalog();
    List<Ref<StoreCategoryRef>> categories = catalog.GetMainCategories().Clone();
    categories.Sort([](auto a, auto b) { return a->order < b->order; });
    categories.RemoveIf(
        [&](auto category) { return category->hideEmpty && catalog.GetCategoryProducts(category).IsEmpty(); });
    return categories;
}

std::shared_ptr<StoreCategoryViewModel> StoreViewModel::MakeTab(Ref<StoreCategoryRef> category) {
    auto tab = _store->GetStoreCategory(category);
    tab->onSelect = [this, category] { Select(category); };
    return tab;
}

int32_t StoreViewModel::IndexOf(Ref<StoreCategoryRef> category) const {
    for (int32_t i = 0; i < categoryItems->Count(); i++)
        if ((*categoryItems)[i]->categoryRef == category) return i;
    return -1;
}

// The selection is kept as a category, because its index moves when other tabs come and go.
int32_t StoreViewModel::selectedCategoryIndex() const { return IndexOf(_selected); }

void StoreViewModel::selectedCategoryIndex(int32_t index) {
    if (index == -1)
        _selected = nullptr;
    else
        Select((*categoryItems)[index]->categoryRef);
}

std::shared_ptr<IStorePageViewModel> StoreViewModel::page() {
    if (_selected && IndexOf(_selected) < 0 && categoryItems->Count() > 0 && !closeRequested())
        selectedCategoryIndex(0);
    return _page;
}

void StoreViewModel::Select(Ref<StoreCategoryRef> category) {
    _internalVersion++;
    _selected = category;
    for (const auto& tab : *categoryItems) tab->isSelected(tab->categoryRef == category);
    _store->storeModel->MarkAsShown(category);
    try {
        _page = _store->GetPage(category);
    } catch (const Exception&) {
        LOG(Error, ErrorTextWithTrace(std::current_exception()));
    }
    for (const StoreProductId id : _store->catalog().GetCategoryProducts(category))
        if (_store->IsHighlighted(id)) return ScrollTo(id);
}

void StoreViewModel::ShowProduct(StoreProductId productId) {
    const Ref<StoreProductRef> product = _store->catalog().GetProductRef(productId);
    if (!product || IndexOf(product->categoryRef) < 0) return;
    Select(product->categoryRef);
    ScrollTo(productId);
}

void StoreViewModel::ScrollTo(StoreProductId productId) {
    categoryScrollIndex = Mvvm::UpdateValue(categoryScrollIndex, selectedCategoryIndex());
    _internalVersion++;
    if (_page) _page->ShowProduct(productId);
}

void StoreViewModel::ShowLastCategory() {
    categoryScrollIndex = Mvvm::UpdateValue(categoryScrollIndex, categoryItems->Count() - 1, true);
    _internalVersion++;
}

void StoreViewModel::Close() {
    RootDialog::Close();
    _internalVersion++;
    for (const auto& tab : *categoryItems) tab->DisposeElementVisibleToken();
    _close.SetResult();
}

void StoreViewModel::SetClosed() {
    if (_selected) _store->storeModel->MarkAsShown(_selected);
    RootDialog::SetClosed();
}

bool StoreViewModel::OnBackButtonPressed() {
    if (_stack.CompareTo(DialogsStack::common) == 0) return false;
    Close();
    return true;
}

} // namespace Kvd::Store::View
