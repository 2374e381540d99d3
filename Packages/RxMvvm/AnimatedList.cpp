#include "RxMvvm/AnimatedList.h"

#include "Animation/Animation.h"
#include "Bindings/ItemsBindings.h"
#include "Scene/Application.h"

namespace Jub::RxMvvm {

using namespace Kvd::Mvvm;

DESCRIBE(AnimatedList, BASE(Component) FIELDS(itemTemplateSelector, swipeDirection, stepFraction, sideItemsLimit,
                           easeTime, elasticRange, trackingSelection, scrollbar, selectionChanged))

void AnimatedList::Show(std::shared_ptr<CollectionAdapter> items, const BindingContext* context) {
    _changes.Dispose();
    std::exchange(_views, {}).clear();
    _items = std::move(items);
    _context = context;
    _count = _items ? _items->Count() : 0;
    if (!_items) return; // the view model keeps its selection
    _changes = _items->ObserveChanges().Subscribe([this](const CollectionChange& change) { OnChange(change); });
    MoveTo(std::max(_selected, 0));
}

void AnimatedList::UpdateSubviews() {
    if (const auto items = _items) items->Update();
    int32_t updated;
    for (auto at = _views.begin(); at != _views.end(); at = _views.upper_bound(updated)) { // it may change meanwhile
        updated = at->first;
        at->second.Update();
    }
}

SceneObject* AnimatedList::GetView(int32_t index) const {
    const auto found = _views.find(index);
    return found == _views.end() ? nullptr : found->second.Get();
}

void AnimatedList::OnChange(const CollectionChange& change) {
    using enum CollectionChange::Kind;
    if (change.kind == Completed) return MoveTo(_position);
    if (change.kind == Started) return;
    const int32_t by = change.kind == ItemInserted ? 1 : -1;
    _count += by;
    std::map<int32_t, HostedView> moved;
    for (auto& [index, view] : std::exchange(_views, {}))
        if (by > 0 || index != change.index) moved.emplace(index + (index >= change.index ? by : 0), std::move(view));
    _views = std::move(moved);
}

void AnimatedList::selectedIndex(int32_t value) {
    _selected = value;
    if (value >= 0 && value < _count && value != Front())
        MoveTo(value + (_position < value ? -elasticRange : elasticRange)); // and glides on from there
}

void AnimatedList::OnEnable() {
    if (scrollbar)
        _scrolls = scrollbar->valueChanged.Subscribe([this](float value) {
            if (value != ScrolledPart()) MoveTo(value * (_count - 1));
        });
    MoveTo(_position);
}

float AnimatedList::ScrolledPart() const { return _count > 1 ? std::clamp(_position / (_count - 1), 0.0f, 1.0f) : 0; }

void AnimatedList::OnDrag(const PointerEvent& event) {
    const float length = Dot(swipeDirection, swipeDirection);
    if (length > 0) MoveTo(_position - Dot(event.delta, swipeDirection) / length);
}

void AnimatedList::OnEndDrag(const PointerEvent&) {
    _isDragged = false;
    MoveTo(_position);
}

void AnimatedList::Update() {
    const float time = Application::Get().GetTime().delta, distance = Front() - _position;
    if (_isDragged || distance == 0 || !(time > 0)) return TellSelection();
    const float step = easeTime > 0 ? time / easeTime : std::abs(distance);
    MoveTo(std::abs(distance) <= step ? Front() : _position + std::copysign(step, distance));
}

void AnimatedList::MoveTo(float position) {
    if (!_items) return;
    _position = _count > 0 ? std::clamp(position, -elasticRange, _count - 1 + elasticRange) : 0;
    if (IsActive()) {
        CreateAndReleaseViews();
        Pose();
    }
    if (scrollbar) {
        scrollbar->size(1.0f / std::max(_count, 1));
        scrollbar->value(ScrolledPart());
    }
    TellSelection();
}

void AnimatedList::TellSelection() {
    const bool isAtRest = !_isDragged && _position == Front();
    const int32_t selected = _count > 0 && (trackingSelection || isAtRest) ? Front() : -1;
    if (std::exchange(_selected, selected) != selected) selectionChanged.OnNext(selected);
}

void AnimatedList::CreateAndReleaseViews() {
    const int32_t reach = sideItemsLimit > 0 ? sideItemsLimit : _count;
    const int32_t first = std::max(Front() - reach, 0), last = std::min(Front() + reach, _count - 1);
    std::erase_if(_views, [&](const auto& view) { return view.first < first || view.first > last; });
    const auto items = _items;
    for (int32_t index = first; index <= last; index++) {
        if (_views.contains(index)) continue;
        HostedView view; // none when it fails
        Guard([&] {
            const BindingSource item = items->GetItem(index);
            if (!itemTemplateSelector) return;
            view = HostedView(itemTemplateSelector->SelectTemplate(item, index, _count, *_context), Object(), item,
                *_context, ViewOrigin::Pool);
        });
        if (_items != items) return; // the new view has brought others
        _views.emplace(index, std::move(view));
    }
}

void AnimatedList::Pose() {
    const int32_t inFront = static_cast<int32_t>(Object().Children().size()) - 1;
    for (const auto& [index, view] : _views) {
        if (!view.Get()) continue;
        view.Get()->siblingIndex(inFront - std::abs(index - Front()));
        auto* animation = view.Get()->GetComponent<Animation>();
        if (!animation || !animation->clip) continue;
        animation->Stop();
        animation->time = std::clamp((index - _position) * stepFraction + 0.5f, 0.0f, 1.0f) * animation->clip->length;
        animation->Sample();
    }
}

// Not used by the game.
struct AnimatedListItemsSourceBinding final : Bindings::ItemsSourceBinding<AnimatedList> {};
DESCRIBE(AnimatedListItemsSourceBinding, BASE(BindingElement) FIELDS(target))
// Not used by the game.
struct AnimatedListSelectedIndexBinding final : Bindings::SelectedIndexBinding<AnimatedList> {};
DESCRIBE(AnimatedListSelectedIndexBinding, BASE(BindingElement) FIELDS(target))

} // namespace Jub::RxMvvm
