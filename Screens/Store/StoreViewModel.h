#pragma once
#include "Mvvm/ScrollTargetIndex.h"
#include "Screens/Store/StoreCategoryViewModel.h"
#include "Settings/FeatureToggles.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Store::View {

using Ibo::UI::DialogsStack;
using Ibo::UI::RootDialog;

// The store's main page: a tab for each category, and the page of the selected one.
class StoreViewModel final : public RootDialog<>, public Ibo::UI::ICustomBackButtonHandler, public Mvvm::IVersioned {
public:
    StoreViewModel(DialogsStack stack, std::optional<StoreProductId> productId, StoreFactory store,
        std::shared_ptr<FeatureToggles> toggles);

    int32_t version() const override { return _store->meta->version() + _internalVersion; }
    DialogsStack dialogsStack() const override { return _stack; }

    int32_t selectedCategoryIndex() const;
    // Selects the category and builds its page anew; -1 selects none and keeps the page.
    void selectedCategoryIndex(int32_t index);
    bool isLastCategoryItemVisible() const { return lastVisibleCategoryItemIndex >= categoryItems->Count() - 1; }
    void ShowLastCategory();
    // Does nothing for a product whose category has no tab.
    void ShowProduct(StoreProductId productId);
    // The open page; none when no category is visible. When its category gets hidden, the first one is selected.
    std::shared_ptr<IStorePageViewModel> page();

    // Completes when the store is asked to close.
    Async<> close() const { return _close.Task(); }
    void Close() override;
    void SetClosed() override;
    bool OnBackButtonPressed() override;

    const bool is3DBackgroundEnabled;
    const Collection<StoreCategoryViewModel> categoryItems;
    int32_t lastVisibleCategoryItemIndex = 0; // written by the view
    std::shared_ptr<Mvvm::ScrollTargetIndex> categoryScrollIndex = std::make_shared<Mvvm::ScrollTargetIndex>();

private:
    List<Ref<StoreCategoryRef>> GetVisibleCategories() const;
    std::shared_ptr<StoreCategoryViewModel> MakeTab(Ref<StoreCategoryRef> category);
    int32_t IndexOf(Ref<StoreCategoryRef> category) const;
    void Select(Ref<StoreCategoryRef> category);
    void ScrollTo(StoreProductId productId);

    const DialogsStack _stack;
    const StoreFactory _store;
    Ref<StoreCategoryRef> _selected;
    std::shared_ptr<IStorePageViewModel> _page;
    int32_t _internalVersion = 0;
    const Completion<> _close;
};
DESCRIBED(StoreViewModel)

} // namespace Kvd::Store::View
