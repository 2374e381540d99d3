#pragma once
#include "Bindings/BindingElement.h"
#include "Mvvm/CollectionAdapter.h"

// Bindings for controls that show a collection and have one of its items selected.
namespace Kvd::Mvvm::Bindings {

// The items. It also keeps their views up to date.
template<class TList> class ItemsSourceBinding : public ControlBinding<TList, std::shared_ptr<CollectionAdapter>> {
public:
    ItemsSourceBinding() { this->_hasChildren = true; }

private:
    void OnBind() override { _itemContext.emplace(this->bindingContext(), this->source()); }
    void Set(const std::shared_ptr<CollectionAdapter>& value) override { this->target->Show(value, &*_itemContext); }
    void OnUpdateChildren() override { this->target->UpdateSubviews(); }
    void OnUnbind() override {
        if (this->target) this->target->Show(nullptr, nullptr);
    }

    std::optional<BindingContext> _itemContext;
};

template<class TList, class TValue> class SelectionBinding : public ControlBinding<TList, TValue> {
    void OnBind() override {
        _changes = this->target->selectionChanged.Subscribe([this](int32_t) { this->UpdateSourceFromTarget(); });
    }
    void OnUnbind() override { _changes.Dispose(); }
    bool CanRead() const override { return true; }

    Disposable _changes;
};
template<class TList> class SelectedIndexBinding : public SelectionBinding<TList, int32_t> {
    Any GetValue() const override { return this->target->selectedIndex(); }
    void Set(const int32_t& value) override { this->target->selectedIndex(value); }
};

} // namespace Kvd::Mvvm::Bindings
