#pragma once
#include "Bindings/HostedView.h"
#include "Bindings/TemplateSelectors.h"
#include "Mvvm/CollectionAdapter.h"
#include "Ui/Slider.h"

namespace Jub::RxMvvm {

// Items that the player swipes through. Their views have an Animation, which shows the middle of its clip on the item
// in front and poses the others by how far they are from there. Not used by the game.
class AnimatedList final : public Component,
                           public IUpdate,
                           public IBeginDragHandler,
                           public IDragHandler,
                           public IEndDragHandler {
public:
    std::unique_ptr<Kvd::Mvvm::IViewTemplateSelector> itemTemplateSelector;
    Vector2 swipeDirection = {200, 0}; // a drag by so many pixels leads back by one item
    float stepFraction = 0.1f;         // of the clip, from one item to the next
    int32_t sideItemsLimit = 0;        // so many on each side of the front have a view; all when it is 0
    float easeTime = 0.1f;             // in seconds for each item on the way to rest
    float elasticRange = 0.4f;         // how far, in items, it can be drawn past its ends
    bool trackingSelection = false;    // is the item in front selected while the list still moves?
    Handle<Scrollbar> scrollbar;

    // The context must stay until there are no items any more.
    void Show(std::shared_ptr<Kvd::Mvvm::CollectionAdapter> items, const Kvd::Mvvm::BindingContext* context);
    // Looks for changes in the collection and in the items that are shown.
    void UpdateSubviews();

    // Which item is in front; between two of them it has a fraction.
    float position() const { return _position; }
    // Index of the item in front; -1 while none is. Setting it brings another one to the front, unless there is no such
    // item.
    int32_t selectedIndex() const { return _selected; }
    void selectedIndex(int32_t value);
    Event<int32_t> selectionChanged;

    // The view of an item, or nullptr.
    SceneObject* GetView(int32_t index) const;

private:
    void OnEnable() override;
    void OnDisable() override {
        _scrolls.Dispose();
        _isDragged = false;
    }
    void Update() override;
    void OnBeginDrag(const PointerEvent&) override { _isDragged = true; }
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override;

    void OnChange(const Kvd::Mvvm::CollectionChange& change);
    void MoveTo(float position);
    void TellSelection();
    void CreateAndReleaseViews();
    void Pose();
    float ScrolledPart() const; // of the way from the first item to the last
    int32_t Front() const { return static_cast<int32_t>(std::nearbyint(_position)); }

    const Kvd::Mvvm::BindingContext* _context = nullptr;
    std::shared_ptr<Kvd::Mvvm::CollectionAdapter> _items;
    Disposable _changes, _scrolls;
    std::map<int32_t, Kvd::Mvvm::HostedView> _views;
    int32_t _count = 0, _selected = -1;
    float _position = 0;
    bool _isDragged = false;
};
DESCRIBED(AnimatedList)

} // namespace Jub::RxMvvm
