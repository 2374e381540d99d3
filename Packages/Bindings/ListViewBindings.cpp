#include "Bindings/BindingElement.h"
#include "Bindings/ListView.h"

namespace Kvd::Mvvm::Bindings {

// The items of a list. It also keeps the views of the items up to date.
class ListViewItemsSourceBinding final : public ControlBinding<ListView, std::shared_ptr<CollectionAdapter>> {
public:
    ListViewItemsSourceBinding() { _hasChildren = true; }

private:
    void OnBind() override { _itemContext.emplace(bindingContext(), source()); }
    void Set(const std::shared_ptr<CollectionAdapter>& value) override { target->Show(value, &*_itemContext); }
    void OnUpdateChildren() override { target->UpdateSubviews(); }
    void OnUnbind() override {
        if (target) target->Show(nullptr, nullptr);
    }

    std::optional<BindingContext> _itemContext;
};
DESCRIBE(ListViewItemsSourceBinding, BASE(BindingElement) FIELDS(target))

class ListViewSelectedIndexBinding final : public ControlBinding<ListView, int32_t> {
    void OnBind() override {
        _changes = target->selectionChanged.Subscribe([this](int32_t) { UpdateSourceFromTarget(); });
    }
    void OnUnbind() override { _changes.Dispose(); }
    bool CanRead() const override { return true; }
    Any GetValue() const override { return target->selectedIndex(); }
    void Set(const int32_t& value) override { target->selectedIndex(value); }

    Disposable _changes;
};
DESCRIBE(ListViewSelectedIndexBinding, BASE(BindingElement) FIELDS(target))

// Scrolls to the item with this index, until the player scrolls elsewhere: then the view model has -1.
class ListViewScrollTargetBinding final : public ControlBinding<ListView, int32_t> {
public:
    bool instantOnBind = true, instant = false;
    std::optional<FocusAnchors> focusAnchors; // otherwise those of the list

private:
    void OnBind() override {
        _isFirst = true;
        _index = -1;
        _scrolls = target->scrolledByUser.Subscribe([this](Unit) {
            if (std::exchange(_index, -1) != -1) UpdateSourceFromTarget();
        });
    }
    void OnUnbind() override { _scrolls.Dispose(); }
    bool CanRead() const override { return true; }
    Any GetValue() const override { return _index; }
    void Set(const int32_t& value) override {
        const bool isInstant = std::exchange(_isFirst, false) ? instantOnBind : instant;
        if (target->IsActive() && value == _index) return;
        _index = value;
        target->FocusAtIndex(value, focusAnchors.value_or(target->focusAnchors), isInstant);
    }

    Disposable _scrolls;
    int32_t _index = -1;
    bool _isFirst = true;
};
DESCRIBE(ListViewScrollTargetBinding, BASE(BindingElement) FIELDS(target, instantOnBind, instant, focusAnchors))

struct ListViewEnsureVisibleBinding final : ControlBinding<ListView, int32_t> {
    void Set(const int32_t& value) override { target->EnsureVisible(value); }
};
DESCRIBE(ListViewEnsureVisibleBinding, BASE(BindingElement) FIELDS(target))

} // namespace Kvd::Mvvm::Bindings
