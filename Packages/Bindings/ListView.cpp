#include "Bindings/ListView.h"

#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Ui/EventSystem.h"

namespace Kvd::Mvvm {

DESCRIBE(ListViewItem, BASE(Component) FIELDS(isSelectedChanged))
DESCRIBE(FocusAnchors, FIELDS(viewportAnchor, itemAnchor))
DESCRIBE(KeepSelectionOnRemovalMode, VALUES(RemoveSelection, PreferNextItem, PreferFirstItem))
DESCRIBE(ListView, BASE(Component) FIELDS(itemTemplateSelector, layout, content, scrollRect, smoothScrollingDuration,
                       focusAnchors, makeSelectedItemVisible, keepSelectionOnRemoval, selectionChanged, scrolledByUser))

namespace {

// What an object asks for, or else the size that it has.
Vector2 SizeOf(const SceneObject& object) {
    const auto* rect = object.GetComponent<RectTransform>();
    if (!rect) return {};
    const auto along = [&](Axis axis) {
        const float wanted = Layout::GetPreferredSize(*rect, axis);
        return wanted > 0 ? wanted : Along(axis, rect->sizeDelta());
    };
    return {along(Axis::Horizontal), along(Axis::Vertical)};
}

// How far to move so that the item lies in the view, along one axis.
float MissingFrom(float viewStart, float viewSize, float start, float size) {
    if (start < viewStart) return start - viewStart;
    return std::max(start + size - viewStart - viewSize, 0.0f);
}

} // namespace

void ListViewItem::OnSelect() {
    if (!_isSelected && _parent) _parent->SelectByUser(_dataIndex);
}
void ListViewItem::OnMove(MoveDirection direction) {
    if (_parent) _parent->Move(direction, _dataIndex);
}
void ListViewItem::isSelected(bool value) {
    if (std::exchange(_isSelected, value) == value) return;
    isSelectedChanged.OnNext(value);
    if (value)
        RaiseEventOnChildren(Object(), ItemSelectedEvent());
    else
        RaiseEventOnChildren(Object(), ItemDeselectedEvent());
}

ListViewLayout& ListView::GetLayout() {
    if (!layout) layout = std::make_unique<StandardLayout>();
    return *layout;
}
RectTransform& ListView::GetContent() const {
    auto* rect = content ? content.Get() : Object().GetComponent<RectTransform>();
    if (!rect) throw InvalidOperationException("A list needs a rectangle: " + Object().Path());
    return *rect;
}
const RectTransform& ListView::GetViewport() const {
    if (!scrollRect) return GetContent();
    return scrollRect->viewport ? *scrollRect->viewport : *scrollRect->Object().GetComponent<RectTransform>();
}
Rect ListView::GetVisibleArea() const {
    const Rect whole = GetContent().rect(), view = GetViewport().RectIn(GetContent());
    return {view.XMin() - whole.XMin(), whole.YMax() - view.YMax(), view.width, view.height};
}
Rect ListView::GetPlace(int32_t index) {
    const Rect whole = GetContent().rect();
    if (GetLayout().PlacesItems()) return layout->GetPlace(index, whole.Size());
    const SceneObject* view = GetView(index);
    if (!view) return {};
    const Rect place = view->GetComponent<RectTransform>()->RectIn(GetContent());
    return {place.XMin() - whole.XMin(), whole.YMax() - place.YMax(), place.width, place.height};
}
Handle<SceneObject> ListView::GetTemplate(int32_t index) const {
    if (!itemTemplateSelector) return {};
    return itemTemplateSelector->SelectTemplate(_items->GetItem(index), index, _items->Count(), *_context);
}
SceneObject* ListView::GetView(int32_t index) const {
    const auto found = std::lower_bound(
        _views.begin(), _views.end(), index, [](const ItemView& view, int32_t wanted) { return view.index < wanted; });
    return found != _views.end() && found->index == index ? found->view.Get() : nullptr;
}

void ListView::Show(std::shared_ptr<CollectionAdapter> items, const BindingContext* context) {
    _changes.Dispose();
    _views.clear();
    GetLayout().Clear();
    _scrolling.reset();
    AllowUserScrolling(true);
    _items = std::move(items);
    _context = context;
    const bool hadSelection = std::exchange(_selected, -1) != -1;
    if (!_items) return; // the view model keeps its selection
    for (int32_t i = 0; i < _items->Count(); i++) InsertItem(i);
    _changes = _items->ObserveChanges().Subscribe([this](const CollectionChange& change) { OnChange(change); });
    if (IsActive()) Arrange();
    if (_items->Count() > 0) FocusAtIndex(0, focusAnchors, true);
    if (hadSelection) selectionChanged.OnNext(-1);
}

void ListView::OnChange(const CollectionChange& change) {
    using enum CollectionChange::Kind;
    if (change.kind == ItemInserted) InsertItem(change.index);
    if (change.kind == ItemDeleted) RemoveItem(change.index);
    if (change.kind != Completed) return;
    ShowSelection();
    selectionChanged.OnNext(_selected);
}

void ListView::InsertItem(int32_t index) {
    const Handle<SceneObject> prefab = GetTemplate(index);
    layout->Insert(index, prefab ? SizeOf(*prefab) : Vector2());
    MoveViews(index, 1);
    _selected += _selected >= index;
}

void ListView::RemoveItem(int32_t index) {
    layout->Remove(index);
    std::erase_if(_views, [index](const ItemView& view) { return view.index == index; });
    MoveViews(index, -1);
    if (_scrolling && _scrolling->index == index) _scrolling->index = -1;
    if (_selected == index)
        _selected = SelectionAfterRemoval(index);
    else
        _selected -= _selected > index;
}

void ListView::MoveViews(int32_t from, int32_t by) {
    for (ItemView& view : _views) {
        if (view.index < from) continue;
        view.index += by;
        if (view.item) view.item->_dataIndex = view.index;
    }
    if (_scrolling && _scrolling->index >= from) _scrolling->index += by;
}

int32_t ListView::SelectionAfterRemoval(int32_t removed) const {
    using enum KeepSelectionOnRemovalMode;
    const int32_t last = _items->Count() - 1;
    return keepSelectionOnRemoval == RemoveSelection   ? -1
           : keepSelectionOnRemoval == PreferFirstItem ? std::min(0, last)
                                                       : std::min(removed, last);
}

void ListView::selectedIndex(int32_t value) {
    if (std::exchange(_selected, value) == value) return;
    ShowSelection();
    selectionChanged.OnNext(_selected);
}

void ListView::ShowSelection() {
    for (const ItemView& view : _views)
        if (view.item && view.index != _selected) view.item->isSelected(false);
    for (const ItemView& view : _views)
        if (view.item && view.index == _selected) view.item->isSelected(true);
}

void ListView::SelectByUser(int32_t index) {
    selectedIndex(index);
    if (makeSelectedItemVisible && !_scrolling) EnsureVisible(index);
}

void ListView::Move(MoveDirection direction, int32_t from) {
    const int32_t next = GetLayout().GetNeighbourIndex(direction, from);
    if (next == _selected) return;
    EnsureVisible(next, true);
    selectedIndex(next);
    if (EventSystem* events = EventSystem::Current()) events->selected(GetView(next));
}

void ListView::UpdateSubviews() {
    if (!_items) return;
    _items->Update();
    for (size_t i = 0; i < _views.size(); i++) _views[i].view.Update();
}

void ListView::OnEnable() {
    if (scrollRect)
        _userScrolls = scrollRect->valueChanged.Subscribe([this](Vector2) {
            // The first word after a scrolling of its own is still about that.
            if (!_scrolling && !std::exchange(_wasScrolling, false)) scrolledByUser.OnNext();
        });
}

void ListView::OnDisable() { _userScrolls.Dispose(); }

void ListView::LateUpdate() {
    if (!_items) return;
    if (_scrolling) Scroll();
    Arrange();
}

void ListView::Arrange() {
    _items->Count(); // some collections only now tell what has changed
    // Items that are seen for the first time may be smaller than their template and let others be seen.
    constexpr int32_t mostTries = 3;
    for (int32_t i = 0; i < mostTries; i++) {
        _visible.clear();
        GetLayout().FindVisible(GetVisibleArea(), _visible);
        const bool isOther = !std::ranges::equal(_visible, _views, {}, {}, &ItemView::index);
        if (isOther) CreateAndReleaseViews();
        if (!layout->PlacesItems()) return;
        PlaceViews();
        if (!isOther) return;
    }
}

void ListView::CreateAndReleaseViews() {
    std::vector<ItemView> old = std::exchange(_views, {});
    auto known = old.begin();
    for (const int32_t index : _visible) {
        while (known != old.end() && known->index < index) known++;
        if (known != old.end() && known->index == index) {
            _views.push_back(std::move(*known++));
            continue;
        }
        ItemView& made = _views.emplace_back(index);
        Guard([&] { Create(made); }); // after an error its place stays empty
    }
    for (const ItemView& view : _views)
        if (view.item) view.item->Object().siblingIndex(std::numeric_limits<int32_t>::max());
}

void ListView::Create(ItemView& made) {
    const int32_t index = made.index;
    made.view = HostedView(GetTemplate(index), GetContent().Object(), _items->GetItem(index), *_context);
    SceneObject* view = made.view.Get();
    if (!view) return;
    auto* item = view->GetComponent<ListViewItem>();
    if (!item) item = &view->AddComponent<ListViewItem>();
    made.item = item;
    item->_parent = this;
    item->_dataIndex = index;
    item->isSelected(index == _selected);
}

void ListView::PlaceViews() {
    for (const ItemView& view : _views)
        if (view.item) layout->Resize(view.index, SizeOf(view.item->Object()));
    const Vector2 size = layout->GetContentSize();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        if (Along(axis, size) > 0) GetContent().SetSizeWithCurrentAnchors(axis, Along(axis, size));
    for (const ItemView& view : _views) {
        auto* rect = view.item ? view.item->Object().GetComponent<RectTransform>() : nullptr;
        if (!rect) continue;
        const Rect place = layout->GetPlace(view.index, GetContent().Size());
        rect->SetInsetAndSizeFromParentEdge(RectEdge::Left, place.x, place.width);
        rect->SetInsetAndSizeFromParentEdge(RectEdge::Top, place.y, place.height);
    }
}

void ListView::EnsureVisible(int32_t index, bool instant) { ScrollTo({index, {}, 0, {}, instant}); }
void ListView::FocusAtIndex(int32_t index, const FocusAnchors& anchors, bool instant) {
    ScrollTo({index, anchors, 0, {}, instant});
}

void ListView::ScrollTo(Scrolling scrolling) {
    if (!scrollRect || !_items || scrolling.index < 0 || scrolling.index >= _items->Count()) return;
    scrolling.startTime = Application::Get().GetTime().unscaled;
    scrolling.start = GetContent().anchoredPosition();
    scrolling.isInstant |= smoothScrollingDuration <= 0;
    _scrolling = scrolling;
    AllowUserScrolling(false);
    if (scrolling.isInstant && IsActive()) Scroll();
}

void ListView::Scroll() {
    const double seconds = Application::Get().GetTime().unscaled - _scrolling->startTime;
    const float time = _scrolling->isInstant ? 1 : std::min<float>(seconds / smoothScrollingDuration, 1);
    const float eased = time * time * (3 - 2 * time);
    // Where it goes may become known only on the way, as items are seen. One that is gone ends it.
    for (int32_t i = 0; i < 2 && _scrolling && _scrolling->index >= 0; i++) {
        const Vector2 start = _scrolling->start;
        GetContent().anchoredPosition(start + (FindTarget(*_scrolling) - start) * eased);
        Arrange();
    }
    if (!_scrolling || (time < 1 && _scrolling->index >= 0)) return;
    _scrolling.reset();
    _wasScrolling = true;
    AllowUserScrolling(true);
}

Vector2 ListView::FindTarget(const Scrolling& scrolling) {
    const Rect place = GetPlace(scrolling.index), view = GetVisibleArea();
    Vector2 target = GetContent().anchoredPosition();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        const bool isHorizontal = axis == Axis::Horizontal;
        if (!(isHorizontal ? scrollRect->horizontal : scrollRect->vertical)) continue;
        const float start = Along(axis, place.Min()), size = Along(axis, place.Size());
        const float viewStart = Along(axis, view.Min()), viewSize = Along(axis, view.Size());
        const float wanted = scrolling.anchors ? start + size * scrolling.anchors->itemAnchor -
                                                     viewSize * scrolling.anchors->viewportAnchor
                                               : viewStart + MissingFrom(viewStart, viewSize, start, size);
        const float last = std::max(Along(axis, GetContent().Size()) - viewSize, 0.0f);
        const float move = std::clamp(wanted, 0.0f, last) - viewStart;
        Along(axis, target) += isHorizontal ? -move : move;
    }
    return target;
}

void ListView::AllowUserScrolling(bool allows) {
    if (!scrollRect || _isBlocked == !allows) return;
    _isBlocked = !allows;
    scrollRect->enabled(allows);
}

} // namespace Kvd::Mvvm
