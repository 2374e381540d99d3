#include "Bindings/ItemsBindings.h"
#include "Bindings/ListView.h"

namespace Kvd::Mvvm::Bindings {

struct ListViewItemsSourceBinding final : ItemsSourceBinding<ListView> {};
DESCRIBE(ListViewItemsSourceBinding, BASE(BindingElement) FIELDS(target))

// The selection, by its index or as the item itself.
struct ListViewSelectedIndexBinding final : SelectedIndexBinding<ListView> {};
DESCRIBE(ListViewSelectedIndexBinding, BASE(BindingElement) FIELDS(target))
// Not used by the game.
class ListViewSelectedItemBinding final : public SelectionBinding<ListView, Any> {
    Any GetValue() const override { return target->selectedItem(); }
    void Set(const Any& value) override { target->selectedItem(value); }
};
DESCRIBE(ListViewSelectedItemBinding, BASE(BindingElement) FIELDS(target))

// Not used by the game.
class ListViewItemIsSelectedBinding final : public ControlBinding<ListViewItem, bool> {
    void OnBind() override {
        _changes = target->isSelectedChanged.Subscribe([this](bool) { UpdateSourceFromTarget(); });
    }
    void OnUnbind() override { _changes.Dispose(); }
    bool CanRead() const override { return true; }
    Any GetValue() const override { return target->isSelected(); }
    void Set(const bool& value) override { target->isSelected(value); }

    Disposable _changes;
};
DESCRIBE(ListViewItemIsSelectedBinding, BASE(BindingElement) FIELDS(target))

// Scrolls to the item with this index, until the player scrolls elsewhere: then the view model has -1.
class ListViewScrollTargetBinding final : public ControlBinding<ListView, int32_t> {
public:
    ListViewScrollTargetBinding() { _hasChildren = true; }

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
        Focus(isInstant);
    }
    // When all items are new, the same index is another item, which may lie elsewhere. None is shown yet, so none
    // slides.
    void OnUpdateChildren() override {
        if (target->IsActive() && target->firstVisibleIndex() == -1) Focus(true);
    }
    void Focus(bool isInstant) { target->FocusAtIndex(_index, focusAnchors.value_or(target->focusAnchors), isInstant); }

    Disposable _scrolls;
    int32_t _index = -1;
    bool _isFirst = true;
};
DESCRIBE(ListViewScrollTargetBinding, BASE(BindingElement) FIELDS(target, instantOnBind, instant, focusAnchors))

struct ListViewEnsureVisibleBinding final : ControlBinding<ListView, int32_t> {
    void Set(const int32_t& value) override { target->EnsureVisible(value); }
};
DESCRIBE(ListViewEnsureVisibleBinding, BASE(BindingElement) FIELDS(target))

// Passes the view model the index of the first or last visible item.
class ListViewVisibleIndexBase : public ControlBinding<ListView, int32_t> {
protected:
    ListViewVisibleIndexBase() {
        _hasChildren = true;
        direction = BindingDirection::TargetToSource;
    }

    virtual int32_t FindIndex() const = 0;

private:
    void OnBind() override { _index = FindIndex(); }
    void OnUpdateChildren() override {
        const int32_t index = FindIndex();
        if (std::exchange(_index, index) != index) UpdateSourceFromTarget();
    }
    bool CanRead() const override { return true; }
    Any GetValue() const override { return _index; }
    void Set(const int32_t&) override {}

    int32_t _index = -1;
};

#define VISIBLE_INDEX(Name, index)                                                                                     \
    struct Name final : ListViewVisibleIndexBase {                                                                     \
        int32_t FindIndex() const override { return target->index(); }                                                 \
    };                                                                                                                 \
    DESCRIBE(Name, BASE(BindingElement) FIELDS(target))

VISIBLE_INDEX(ListViewFirstVisibleIndex, firstVisibleIndex)
VISIBLE_INDEX(ListViewLastVisibleIndex, lastVisibleIndex)
VISIBLE_INDEX(ListViewFirstFullyVisibleIndex, FirstFullyVisibleIndex)
VISIBLE_INDEX(ListViewLastFullyVisibleIndex, LastFullyVisibleIndex)

// The same for a part of the screen. Not used by the game.
struct ListViewVisibleInAreaIndex : ListViewVisibleIndexBase {
    Handle<RectTransform> area;

protected:
    const RectTransform* GetArea() const {
        if (!area) throw ArgumentNullException("Area to check cannot be null", "area");
        return area.Get();
    }
};
// Not used by the game.
struct ListViewFirstVisibleInAreaIndex final : ListViewVisibleInAreaIndex {
    int32_t FindIndex() const override { return target->FirstFullyVisibleIndex(GetArea()); }
};
DESCRIBE(ListViewFirstVisibleInAreaIndex, BASE(BindingElement) FIELDS(target, area))
// Not used by the game.
struct ListViewLastVisibleInAreaIndex final : ListViewVisibleInAreaIndex {
    int32_t FindIndex() const override { return target->LastFullyVisibleIndex(GetArea()); }
};
DESCRIBE(ListViewLastVisibleInAreaIndex, BASE(BindingElement) FIELDS(target, area))

} // namespace Kvd::Mvvm::Bindings
