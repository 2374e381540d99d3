#include "UiExt/RollListAnimator.h"

#include "Bindings/BindingElement.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(RollListItemAnimator, BASE(Component) FIELDS(_itemAnimator, isActiveItem, isFinalItem))
DESCRIBE(RollListAnimator, BASE(Component) FIELDS(_itemsContainer, _itemsSwitchCurve, _startedCallback,
                               _finishedCallback) ACTIONS(StartAnimation, ResetAnimation))

void RollListItemAnimator::Update() {
    if (!isAnimatedItem()) state = States::Default; // the roll passes it over from now on
    if (!_itemAnimator || !_itemAnimator->IsInitialized() || !_itemAnimator->IsActive()) return;
    _itemAnimator->Set("isHighlighted", state == States::Highlighted);
    _itemAnimator->Set("isFinished", state == States::Finished);
}

void RollListAnimator::StartAnimation() {
    if (_itemsSwitchCurve.keys.Count() < 2)
        throw InvalidOperationException("_itemsSwitchCurve cannot be empty and must contains at least 2 keys.");
    if (_itemsSwitchCurve.keys.Last().value <= 0)
        throw InvalidOperationException("_itemsSwitchCurve last value must be positive.");
    if (!_itemsContainer) throw InvalidOperationException("_itemsContainer not set.");
    ResetAnimation();
    Roll(_rolling.Token()).Detach();
}

void RollListAnimator::ResetAnimation() {
    std::exchange(_rolling, {}).Cancel();
    if (!_itemsContainer) return;
    for (auto* item : _itemsContainer->GetComponentsInChildren<RollListItemAnimator>(true))
        item->state = RollListItemAnimator::States::Default;
}

std::vector<RollListItemAnimator*> RollListAnimator::GetItemAnimators() const {
    std::vector<RollListItemAnimator*> items;
    for (const auto& child : _itemsContainer->Children())
        if (auto* item = child->GetComponent<RollListItemAnimator>();
            item && child->IsActive() && item->isAnimatedItem())
            items.push_back(item);
    return items;
}

Async<> RollListAnimator::Roll(CancellationToken token) {
    using enum RollListItemAnimator::States;
    _startedCallback.OnNext();
    float time = _itemsSwitchCurve.keys[0].time;
    for (size_t highlight = 0;; highlight++) {
        if (const auto items = GetItemAnimators(); !items.empty()) {
            for (RollListItemAnimator* item : items) item->state = Default;
            RollListItemAnimator& lit = *items[highlight %= items.size()];
            lit.state = lit.isFinalItem && time >= _itemsSwitchCurve.keys.Last().time ? Finished : Highlighted;
            if (lit.state == Finished) co_return _finishedCallback.OnNext();
        }
        const float interval = 1 / _itemsSwitchCurve.Evaluate(time);
        time += interval;
        co_await Application::Get().Delay(interval, token);
    }
}

namespace Bindings {

template<bool RollListItemAnimator::* flag>
struct RollItemFlagBinding : Mvvm::ControlBinding<RollListItemAnimator, bool> {
    void Set(const bool& value) override { target.Get()->*flag = value; }
};
struct RollListItemAnimatorIsActiveItemBinding final : RollItemFlagBinding<&RollListItemAnimator::isActiveItem> {};
DESCRIBE(RollListItemAnimatorIsActiveItemBinding, BASE(Mvvm::BindingElement) FIELDS(target))
struct RollListItemAnimatorIsFinalItemBinding final : RollItemFlagBinding<&RollListItemAnimator::isFinalItem> {};
DESCRIBE(RollListItemAnimatorIsFinalItemBinding, BASE(Mvvm::BindingElement) FIELDS(target))

} // namespace Bindings

} // namespace Kvd::UiExt
