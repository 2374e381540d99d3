#include "UiExt/RollListAnimator.h"

#include "Bindings/BindingElement.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(RollListItemAnimator, BASE(Component) FIELDS(_itemAnimator, isActiveItem, isFinalItem))
DESCRIBE(RollListAnimator, BASE(Component) FIELDS(_itemsContainer, _itemsSwitchCurve, _startedCallback,
                               _finishedCallback, isSkippable) ACTIONS(StartAnimation, ResetAnimation))

void RollListItemAnimator::Update() {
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
    _isRolling = false;
    if (!_itemsContainer) return;
    for (auto* item : _itemsContainer->GetComponentsInChildren<RollListItemAnimator>(true))
        item->state = RollListItemAnimator::States::Default;
}

void RollListAnimator::Update() {
    if (!isSkippable || !_isRolling) return;
    const Input& input = Input::Get();
    const bool isTouched = std::ranges::count(input.Touches(), TouchPhase::Began, &Touch::phase) > 0;
    if (!isTouched && !input.WentDown(Key::Space) && !input.WentDown(Key::Return)) return;
    const auto items = GetItemAnimators();
    const auto last = std::ranges::find_if(items, &RollListItemAnimator::isFinalItem);
    if (last == items.end()) return;
    ResetAnimation();
    (*last)->state = RollListItemAnimator::States::Finished;
    _finishedCallback.OnNext();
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
    _isRolling = true;
    _startedCallback.OnNext();
    float time = _itemsSwitchCurve.keys[0].time;
    for (size_t highlight = 0;; highlight++) {
        if (const auto items = GetItemAnimators(); !items.empty()) {
            for (RollListItemAnimator* item : items) item->state = Default;
            RollListItemAnimator& lit = *items[highlight %= items.size()];
            lit.state = lit.isFinalItem && time >= _itemsSwitchCurve.keys.Last().time ? Finished : Highlighted;
            if (lit.state == Finished) {
                _isRolling = false;
                co_return _finishedCallback.OnNext();
            }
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
