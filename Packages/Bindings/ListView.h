#pragma once
#include "Bindings/HostedView.h"
#include "Bindings/ListViewLayout.h"
#include "Bindings/UserDrivenScrollingController.h"
#include "Mvvm/CollectionAdapter.h"

namespace Kvd::Mvvm {

class ListView;

struct ItemSelectedEvent {};
struct ItemDeselectedEvent {};

// A view of a list's item: a press or a click selects it, arrow keys lead on to its neighbours.
class ListViewItem final : public Component,
                           public IPointerClickHandler,
                           public ISelectHandler,
                           public IMoveHandler,
                           public Pooling::IPoolCallbackReceiver {
public:
    // Is this the item that its list has selected?
    bool isSelected() const { return _isSelected; }
    void isSelected(bool value);
    Event<bool> isSelectedChanged;

    // Index of the shown item in the collection.
    int32_t dataIndex() const { return _dataIndex; }
    Handle<ListView> parent() const { return _parent; }

private:
    friend ListView;

    void OnPointerClick(const PointerEvent&) override;
    void OnSelect() override;
    void OnMove(MoveDirection direction) override;
    void OnRetain() override {}
    void OnRelease() override;
    void ShowSelected(bool isSelected);

    Handle<ListView> _parent;
    int32_t _dataIndex = -1;
    bool _isSelected = false;
};
DESCRIBED(ListViewItem)

// Which point of an item comes to which point of the viewport, from the start of each (0) to its end (1).
struct FocusAnchors {
    float viewportAnchor = 0, itemAnchor = 0;
};
DESCRIBED(FocusAnchors)

// What is selected when the selected item goes.
enum class KeepSelectionOnRemovalMode : int32_t { RemoveSelection = -1, PreferNextItem, PreferFirstItem };
DESCRIBED(KeepSelectionOnRemovalMode)

// Shows the items of a collection, each in a view of its own, and keeps one of them selected. When the collection
// changes, the views of all other items stay.
class ListView final : public Component, public ILateUpdate {
public:
    std::unique_ptr<IViewTemplateSelector> itemTemplateSelector;
    std::unique_ptr<ListViewLayout> layout; // a StandardLayout when there is none
    Handle<RectTransform> content;          // in which the items stand; its own rectangle when there is none
    Handle<ScrollRect> scrollRect;          // that moves the content, if any
    float smoothScrollingDuration = 0.5f;   // in seconds
    FocusAnchors focusAnchors;
    bool makeSelectedItemVisible = true; // when the player selects it
    KeepSelectionOnRemovalMode keepSelectionOnRemoval = KeepSelectionOnRemovalMode::PreferNextItem;

    // The context must stay until there are no items any more.
    void Show(std::shared_ptr<CollectionAdapter> items, const BindingContext* context);
    const std::shared_ptr<CollectionAdapter>& itemsSource() const { return _items; }
    // Looks for changes in the collection and in the items that are shown.
    void UpdateSubviews();

    // Index of the selected item; -1 when there is none.
    int32_t selectedIndex() const { return _selected; }
    void selectedIndex(int32_t value);
    // The selected item, or an empty value when none is selected.
    Any selectedItem() const;
    void selectedItem(const Any& value);
    Event<int32_t> selectionChanged;

    // Scrolls as little as it takes to see the item, or until the anchors meet. An index without an item is ignored.
    void EnsureVisible(int32_t index, bool instant = false);
    void FocusAtIndex(int32_t index, const FocusAnchors& anchors, bool instant = false);
    // The player has scrolled.
    Event<> scrolledByUser;

    // Index of the first and of the last item that has a view; -1 when there is none.
    int32_t firstVisibleIndex() const { return _views.empty() ? -1 : _views.front().index; }
    int32_t lastVisibleIndex() const { return _views.empty() ? -1 : _views.back().index; }
    // Index of the first and of the last item that lies wholly in the area, or in the viewport when none is given.
    int32_t FirstFullyVisibleIndex(const RectTransform* area = nullptr) const;
    int32_t LastFullyVisibleIndex(const RectTransform* area = nullptr) const;

    // The shown view of an item, or nullptr.
    SceneObject* GetView(int32_t index) const;
    // Returns an item's rectangle in the content, from the upper left corner.
    Rect RectOf(int32_t index) const;

private:
    friend ListViewItem;

    struct ItemView {
        int32_t index;
        // The item's view, empty when the item can't be shown.
        HostedView view;
        Handle<ListViewItem> item;
    };
    struct Scrolling {
        int32_t index;
        std::optional<FocusAnchors> anchors; // without them it only has to be seen
        bool isInstant;
        // When and where it started. It starts anew in a list that was hidden meanwhile.
        double startTime = 0;
        Vector2 start{};
    };

    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;

    void OnChange(const CollectionChange& change);
    void InsertItem(int32_t index);
    void RemoveItem(int32_t index);
    void MoveViews(int32_t from, int32_t by);
    int32_t SelectionAfterRemoval(int32_t removed) const;
    void ShowSelection();
    void SelectByUser(int32_t index);
    void Move(MoveDirection direction, int32_t from);

    Handle<SceneObject> GetTemplate(int32_t index) const;
    ListViewLayout& GetLayout();
    RectTransform& GetContent() const;
    const RectTransform& GetViewport() const;
    // Where another rectangle lies in the content, from the upper left corner of that.
    Rect RectOf(const RectTransform& rect) const;
    bool IsFullyVisible(int32_t index, const Rect& area) const;

    void Arrange();
    void CreateAndReleaseViews();
    ItemView Create(int32_t index);
    void OrderViews();
    void PlaceViews();

    void ScrollTo(Scrolling scrolling);
    void StartScrolling();
    void Scroll();
    void EndScrolling();
    // Returns the place of the content that puts the item where it has to be.
    Vector2 FindTarget() const;

    const BindingContext* _context = nullptr;
    std::shared_ptr<CollectionAdapter> _items;
    int32_t _count = 0, _told = 0; // items in the layout, and items reported by the collection
    int32_t _edits = 0;            // compared after callbacks, which may have changed the items
    Disposable _changes, _userScrolls, _nextLayout;
    std::vector<ItemView> _views; // by their index
    std::vector<int32_t> _visible;
    int32_t _selected = -1;
    std::optional<Scrolling> _scrolling;
    std::optional<UserDrivenScrollingController> _block; // while it scrolls by itself
    Vector2 _place;                                      // of the content, as last read or set
};
DESCRIBED(ListView)

} // namespace Kvd::Mvvm
