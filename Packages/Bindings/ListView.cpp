#include "Bindings/ListView.h"

#include "Mvvm/Conversion.h"
#include "Scene/Application.h"
#include "Streams/FirstError.h"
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
        return wanted > 0 ? wanted : std::max(Along(axis, rect->sizeDelta()), 0.0f);
    };
    return {along(Axis::Horizontal), along(Axis::Vertical)};
}

// How far to move so that the item lies in the view, along one axis.
float MissingFrom(float viewStart, float viewSize, float start, float size) {
    if (start < viewStart) return start - viewStart;
    return std::max(start + size - viewStart - viewSize, 0.0f);
}

} // namespace

void ListViewItem::isSelected(bool value) {
    if (!_parent || value == (_parent->selectedIndex() == _dataIndex)) return;
    if (value)
        _parent->SelectByUser(_dataIndex);
    else
        _parent->selectedIndex(-1);
}
void ListViewItem::OnPointerClick(const PointerEvent&) {
    if (_parent) _parent->SelectByUser(_dataIndex);
}
// A press may begin a drag, so the list doesn't scroll to the item before the click.
void ListViewItem::OnSelect() {
    if (_parent) _parent->selectedIndex(_dataIndex);
}
void ListViewItem::OnMove(MoveDirection direction) {
    if (_parent) _parent->Move(direction, _dataIndex);
}
void ListViewItem::OnRelease() {
    _parent = nullptr;
    _dataIndex = -1;
    ShowSelected(false);
}
void ListViewItem::ShowSelected(bool isSelected) {
    if (std::exchange(_isSelected, isSelected) == isSelected) return;
    isSelectedChanged.OnNext(isSelected);
    if (isSelected)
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
Rect ListView::RectOf(const RectTransform& rect) const {
    const Rect whole = GetContent().rect(), place = rect.RectIn(GetContent());
    return {place.XMin() - whole.XMin(), whole.YMax() - place.YMax(), place.width, place.height};
}
Rect ListView::RectOf(int32_t index) const {
    if (layout->PlacesItems()) return layout->GetItemRect(index, GetContent().Size());
    const SceneObject* view = GetView(index);
    return view ? RectOf(*view->GetComponent<RectTransform>()) : Rect();
}
Handle<SceneObject> ListView::GetTemplate(int32_t index) const {
    if (!itemTemplateSelector) return {};
    return itemTemplateSelector->SelectTemplate(_items->GetItem(index), index, _told, *_context);
}
SceneObject* ListView::GetView(int32_t index) const {
    const auto found = std::ranges::lower_bound(_views, index, {}, &ItemView::index);
    return found != _views.end() && found->index == index ? found->view.Get() : nullptr;
}

// --- The items

void ListView::Show(std::shared_ptr<CollectionAdapter> items, const BindingContext* context) {
    const int32_t edits = ++_edits;
    _changes.Dispose();
    EndScrolling();
    GetLayout().Clear();
    _count = _told = 0;
    _items = items;
    _context = context;
    const bool hadSelection = std::exchange(_selected, -1) != -1;
    std::exchange(_views, {}).clear();
    if (!items || _edits != edits) return; // the view model keeps its selection
    // Errors of items that can't be read now are raised later.
    FirstError errors;
    errors.Guard([&] { _told = items->Count(); });
    _changes = items->ObserveChanges().Subscribe([this](const CollectionChange& change) { OnChange(change); });
    while (_items == items && _count < _told) InsertItem(_count);
    if (IsActive()) Arrange();
    // A new view gets its size in the next layout, after its lists are filled, and is drawn right after that.
    _nextLayout = Application::Get().Frames(Phase::Layout).Take(1).Subscribe([this, size = GetViewport().Size()] {
        if (IsActive() && GetViewport().Size() != size) Arrange();
    });
    FocusAtIndex(0, focusAnchors, true);
    if (hadSelection) selectionChanged.OnNext(-1);
    errors.Raise();
}

void ListView::OnChange(const CollectionChange& change) {
    using enum CollectionChange::Kind;
    _edits++;
    _told += (change.kind == ItemInserted) - (change.kind == ItemDeleted);
    // While the first items are still being added, those behind have their turn later.
    if (change.kind == ItemInserted && change.index <= _count) InsertItem(change.index);
    if (change.kind == ItemDeleted && change.index < _count) RemoveItem(change.index);
    if (change.kind != Completed) return;
    ShowSelection();
    selectionChanged.OnNext(_selected);
}

void ListView::InsertItem(int32_t index) {
    Vector2 size;
    Guard([&] {
        if (const Handle<SceneObject> prefab = GetTemplate(index)) size = SizeOf(*prefab);
    });
    layout->Insert(index, size);
    _selected += _selected >= index && _selected < _count; // a selection that has no item yet stays
    _count++;
    MoveViews(index, 1);
}

void ListView::RemoveItem(int32_t index) {
    layout->Remove(index);
    _count--;
    HostedView removed;
    const auto view = std::ranges::find(_views, index, &ItemView::index);
    if (view != _views.end()) {
        removed = std::move(view->view);
        _views.erase(view);
    }
    if (_scrolling && _scrolling->index == index) _scrolling->index = -1;
    MoveViews(index, -1);
    if (_selected == index)
        _selected = SelectionAfterRemoval(index);
    else
        _selected -= _selected > index && _selected <= _count;
}

void ListView::MoveViews(int32_t from, int32_t by) {
    for (ItemView& view : _views) {
        if (view.index < from) continue;
        view.index += by;
        if (view.item) view.item->_dataIndex = view.index;
    }
    if (_scrolling && _scrolling->index >= from) _scrolling->index += by;
}

void ListView::UpdateSubviews() {
    FirstError errors;
    if (const auto items = _items) errors.Guard([&] { items->Update(); });
    for (size_t i = 0; i < _views.size(); i++) _views[i].view.Update();
    errors.Raise();
}

// --- The selection

int32_t ListView::SelectionAfterRemoval(int32_t removed) const {
    using enum KeepSelectionOnRemovalMode;
    return keepSelectionOnRemoval == RemoveSelection   ? -1
           : keepSelectionOnRemoval == PreferFirstItem ? std::min(0, _count - 1)
                                                       : std::min(removed, _count - 1);
}

void ListView::selectedIndex(int32_t value) {
    if (std::exchange(_selected, value) == value) return;
    ShowSelection();
    selectionChanged.OnNext(_selected);
}

Any ListView::selectedItem() const { return _selected >= 0 && _selected < _count ? _items->GetItem(_selected) : Any(); }
void ListView::selectedItem(const Any& value) {
    // It may be known as another of its classes.
    const bool canBeThere = _count > 0 && !IsNothing(value);
    selectedIndex(canBeThere ? _items->IndexOf(Convert(value, _items->GetItem(0).GetType())) : -1);
}

void ListView::ShowSelection() {
    for (const bool isSelected : {false, true})
        for (size_t i = 0; i < _views.size(); i++) {
            const Handle<ListViewItem> item = _views[i].item;
            if (item && (_views[i].index == _selected) == isSelected) item->ShowSelected(isSelected);
        }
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

// --- The views

void ListView::OnEnable() {
    if (itemTemplateSelector) itemTemplateSelector->OnEnable(Object());
    if (!scrollRect) return;
    if (_scrolling) StartScrolling();
    _place = GetContent().anchoredPosition();
    _userScrolls = scrollRect->valueChanged.Subscribe([this](Vector2) {
        const Vector2 position = GetContent().anchoredPosition();
        if (std::exchange(_place, position) != position && !_scrolling) scrolledByUser.OnNext();
    });
}

void ListView::OnDisable() {
    _userScrolls.Dispose();
    _block.reset();
}

void ListView::LateUpdate() {
    Arrange();
    if (_scrolling) Scroll();
}

void ListView::Arrange() {
    // Items that appear for the first time may be smaller than their template, and make room for others.
    constexpr int32_t mostTries = 3;
    for (int32_t i = 0; i < mostTries && _items; i++) {
        _visible.clear();
        const Rect area = RectOf(GetViewport());
        GetLayout().Fit(area.Size());
        layout->FindVisible(area, _visible);
        const bool isOther = !std::ranges::equal(_visible, _views, {}, {}, &ItemView::index);
        if (isOther) CreateAndReleaseViews();
        if (!layout->PlacesItems()) return;
        PlaceViews();
        if (!isOther) return;
    }
}

void ListView::CreateAndReleaseViews() {
    // The callbacks of views may do anything to the list; what is then left undone follows later.
    const int32_t edits = ++_edits;
    {
        std::vector<ItemView> released;
        for (ItemView& view : std::exchange(_views, {}))
            (std::ranges::binary_search(_visible, view.index) ? _views : released).push_back(std::move(view));
    }
    for (size_t i = 0; _edits == edits && i < _visible.size(); i++) {
        if (i < _views.size() && _views[i].index == _visible[i]) continue;
        ItemView made = Create(_visible[i]);
        if (_edits == edits) _views.insert(_views.begin() + i, std::move(made));
    }
    OrderViews();
}

ListView::ItemView ListView::Create(int32_t index) {
    ItemView made{index, {}, {}};
    // After an error its place stays empty.
    Guard([&] {
        made.view = HostedView(GetTemplate(index), GetContent().Object(), *_context, ViewOrigin::Pool);
        SceneObject* view = made.view.Get();
        if (!view) return;
        auto* known = view->GetComponent<ListViewItem>();
        ListViewItem& item = known ? *known : view->AddComponent<ListViewItem>();
        item._parent = this;
        item._dataIndex = index;
        made.view.Bind(_items->GetItem(index), *_context);
        item.ShowSelected(index == _selected);
        made.item = &item;
    });
    return made;
}

void ListView::OrderViews() {
    std::vector<SceneObject*> views;
    for (const ItemView& view : _views)
        if (view.item) views.push_back(view.view.Get());
    if (layout->HasFirstOnTop()) std::ranges::reverse(views);
    const auto& children = GetContent().Object().Children();
    for (size_t i = 0; i < views.size() && i < children.size(); i++) {
        const size_t index = children.size() - std::min(views.size(), children.size()) + i;
        if (children[index].get() != views[i]) views[i]->siblingIndex(index);
    }
}

void ListView::PlaceViews() {
    for (const ItemView& view : _views)
        if (view.item) layout->Resize(view.index, SizeOf(view.item->Object()));
    const Vector2 size = layout->GetContentSize();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        if (Along(axis, size) >= 0) GetContent().SetSizeWithCurrentAnchors(axis, Along(axis, size));
    const Vector2 content = GetContent().Size();
    for (size_t i = 0; i < _views.size(); i++) {
        auto* rect = _views[i].item ? _views[i].item->Object().GetComponent<RectTransform>() : nullptr;
        if (!rect) continue;
        const Rect area = layout->GetItemRect(_views[i].index, content);
        rect->SetInsetAndSizeFromParentEdge(RectEdge::Left, area.x, area.width);
        rect->SetInsetAndSizeFromParentEdge(RectEdge::Top, area.y, area.height);
    }
}

bool ListView::IsFullyVisible(int32_t index, const Rect& area) const {
    constexpr float rounding = 0.01f;
    const Rect rect = RectOf(index);
    return rect.XMin() >= area.XMin() - rounding && rect.YMin() >= area.YMin() - rounding &&
           rect.XMax() <= area.XMax() + rounding && rect.YMax() <= area.YMax() + rounding;
}
int32_t ListView::FirstFullyVisibleIndex(const RectTransform* area) const {
    const Rect wanted = RectOf(area ? *area : GetViewport());
    for (const ItemView& view : _views)
        if (IsFullyVisible(view.index, wanted)) return view.index;
    return -1;
}
int32_t ListView::LastFullyVisibleIndex(const RectTransform* area) const {
    const Rect wanted = RectOf(area ? *area : GetViewport());
    const auto last = std::find_if(
        _views.rbegin(), _views.rend(), [&](const ItemView& view) { return IsFullyVisible(view.index, wanted); });
    return last == _views.rend() ? -1 : last->index;
}

// --- Scrolling

void ListView::EnsureVisible(int32_t index, bool instant) {
    if (index < 0 || index >= _count) return;
    if (!IsActive() || !IsFullyVisible(index, RectOf(GetViewport()))) ScrollTo({index, {}, instant});
}
void ListView::FocusAtIndex(int32_t index, const FocusAnchors& anchors, bool instant) {
    if (index >= 0 && index < _count) ScrollTo({index, anchors, instant});
}

void ListView::ScrollTo(Scrolling scrolling) {
    if (!scrollRect) return;
    scrolling.isInstant |= smoothScrollingDuration <= 0;
    _scrolling = scrolling;
    StartScrolling();
    if (scrolling.isInstant && IsActive()) Scroll();
}

void ListView::StartScrolling() {
    _scrolling->startTime = Application::Get().GetTime().unscaled;
    _scrolling->start = GetContent().anchoredPosition();
}

void ListView::Scroll() {
    if (!scrollRect) return EndScrolling();
    if (!_block) _block.emplace(*scrollRect);
    scrollRect->StopMovement();
    const double seconds = Application::Get().GetTime().unscaled - _scrolling->startTime;
    const float time = _scrolling->isInstant ? 1 : std::min<float>(seconds / smoothScrollingDuration, 1);
    const float eased = time * time * (3 - 2 * time);
    constexpr float closeEnough = 0.5f;
    bool isThere = false;
    // Where it goes may become known only on the way, as items are seen. One that is gone ends it.
    for (int32_t i = 0; i < 2 && _scrolling && _scrolling->index >= 0; i++) {
        const Vector2 start = _scrolling->start, target = FindTarget();
        isThere = time >= 1 || Distance(target, GetContent().anchoredPosition()) < closeEnough;
        _place = isThere ? target : start + (target - start) * eased;
        GetContent().anchoredPosition(_place);
        Arrange();
        if (!layout->PlacesItems()) Layout::ForceRebuildImmediate(GetContent());
    }
    if (isThere || !_scrolling || _scrolling->index < 0) EndScrolling();
}

void ListView::EndScrolling() {
    _scrolling.reset();
    _block.reset();
}

Vector2 ListView::FindTarget() const {
    const Rect rect = RectOf(_scrolling->index), view = RectOf(GetViewport());
    const RectOffset padding = layout->GetPadding(GetContent().Object());
    Vector2 target = GetContent().anchoredPosition();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        if (!_block->Supports(axis)) continue;
        const float start = Along(axis, rect.Min()), size = Along(axis, rect.Size());
        const float viewStart = Along(axis, view.Min()), viewSize = Along(axis, view.Size());
        float wanted = viewStart;
        if (const auto& anchors = _scrolling->anchors)
            wanted = start + size * anchors->itemAnchor - padding.Before(axis) -
                     (viewSize - padding.Around(axis)) * anchors->viewportAnchor;
        else
            wanted += MissingFrom(viewStart, viewSize, start, size);
        const float hidden = Along(axis, GetContent().Size()) - viewSize;
        // Content that is smaller than the viewport rests by its pivot, as its ScrollRect has it.
        const float pivot = axis == Axis::Horizontal ? GetContent().pivot().x : 1 - GetContent().pivot().y;
        const float first = std::min(hidden, 0.0f) * pivot;
        const float move = std::clamp(wanted, first, std::max(hidden, first)) - viewStart;
        Along(axis, target) += axis == Axis::Horizontal ? -move : move;
    }
    return target;
}

} // namespace Kvd::Mvvm
