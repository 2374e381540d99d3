#include "Ui/Layout.h"

#include "Ui/Ui.h"

namespace Engine {

namespace {

// How often what one layout changes may ask for another in the same frame.
constexpr int32_t MostRounds = 8;

template<class T> bool HasActive(const SceneObject& object) {
    const auto& all = object.Components();
    return std::any_of(
        all.begin(), all.end(), [](auto& component) { return component->IsActive() && component->template As<T>(); });
}

// Calls the components that are a T; returns whether there were any.
template<class T> bool SetLayout(const RectTransform& rect, Axis axis) {
    bool isAny = false;
    for (size_t i = 0; i < rect.Object().Components().size(); i++) {
        const Component& component = *rect.Object().Components()[i];
        T* controller = component.IsActive() ? component.As<T>() : nullptr;
        if (!controller) continue;
        controller->SetLayout(axis);
        isAny = true;
    }
    return isAny;
}

// The layout ends at an object that places nothing; what lies below that is left out unless all are wanted.
void SetLayoutBelow(const RectTransform& rect, Axis axis, bool all) {
    const bool hasSelf = SetLayout<ILayoutSelfController>(rect, axis), hasGroup = SetLayout<ILayoutGroup>(rect, axis);
    if (!hasSelf && !hasGroup && !all) return;
    for (size_t i = 0; i < rect.Object().Children().size(); i++)
        if (const auto* child = rect.Object().Children()[i]->GetComponent<RectTransform>())
            SetLayoutBelow(*child, axis, all);
}

void Rebuild(const RectTransform& rect, bool all) {
    SetLayoutBelow(rect, Axis::Horizontal, all);
    SetLayoutBelow(rect, Axis::Vertical, all);
}

} // namespace

void Layout::MarkForRebuild(const Component& component) {
    if (Ui* ui = Ui::Current())
        if (auto* rect = component.Object().GetComponent<RectTransform>()) ui->layout.Add(*rect);
}

void Layout::ForceRebuildImmediate(RectTransform& rect) { Rebuild(rect, true); }

bool Layout::IsPlaced(const Component& component) {
    const SceneObject* parent = component.Object().Parent();
    return parent && HasActive<ILayoutGroup>(*parent);
}

LayoutSize Layout::GetSize(const RectTransform& rect, Axis axis) {
    constexpr std::array numbers = {&LayoutSize::min, &LayoutSize::preferred, &LayoutSize::flexible};
    LayoutSize size;
    std::array<int32_t, 3> priorities;
    priorities.fill(std::numeric_limits<int32_t>::min());
    for (const auto& component : rect.Object().Components()) {
        const auto* element = component->enabled() ? component->As<ILayoutElement>() : nullptr;
        if (!element) continue;
        const int32_t priority = element->layoutPriority();
        const LayoutSize elementSize = element->GetLayoutSize(axis);
        for (size_t i = 0; i < numbers.size(); i++) {
            const float number = elementSize.*numbers[i];
            if (number < 0 || priority < priorities[i]) continue;
            float& largest = size.*numbers[i];
            largest = priority > priorities[i] ? number : std::max(largest, number);
            priorities[i] = priority;
        }
    }
    return size;
}

void LayoutQueue::Add(RectTransform& rect) {
    RectTransform* top = &rect;
    while (Layout::IsPlaced(*top)) {
        RectTransform* group = top->Parent();
        if (!group) break;
        top = group;
    }
    if (top->_awaitsLayout || !HasActive<ILayoutController>(top->Object())) return;
    top->_awaitsLayout = true;
    _waiting.push_back(top);
}

void LayoutQueue::Run() {
    for (int32_t round = 0; round < MostRounds && !_waiting.empty(); round++)
        for (const Handle<RectTransform>& waiting : std::exchange(_waiting, {})) {
            RectTransform* rect = waiting.Get();
            if (!rect) continue;
            rect->_awaitsLayout = false;
            if (rect->IsActive()) Guard([&] { Rebuild(*rect, false); });
        }
}

} // namespace Engine
