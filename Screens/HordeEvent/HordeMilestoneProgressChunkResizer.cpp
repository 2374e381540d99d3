#include "Bindings/ListView.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Features::HordeEvent::Presentation {

// Stretches a segment of the progress bar from the centre of its milestone to the centre of a neighbour, or to the end
// of the list where there is none. It stands on a centred object within an item of a horizontal list.
class HordeMilestoneProgressChunkResizer final : public Component, public ILateUpdate {
public:
    enum class Direction : int32_t { Left, Right };
    Direction direction = Direction::Left;

private:
    void LateUpdate() override {
        const auto* const item = Object().GetComponentInParents<Mvvm::ListViewItem>();
        if (!item || !item->parent() || !item->parent()->itemsSource() || item->dataIndex() < 0) return;
        const float span = GetSpan(*item->parent(), item->dataIndex());
        RectTransform& own = Object().RequireComponent<RectTransform>();
        own.anchoredPosition({span / 2, own.anchoredPosition().y});
        own.SetSizeWithCurrentAnchors(Axis::Horizontal, std::abs(span));
    }

    // Returns the signed distance from the item's centre to the other end of the segment.
    float GetSpan(const Mvvm::ListView& list, int32_t index) const {
        if (direction != Direction::Left && direction != Direction::Right)
            throw InvalidOperationException(Format("Unhandled direction {0}", static_cast<int32_t>(direction)));
        const int32_t step = direction == Direction::Left ? -1 : 1, neighbour = index + step;
        const Rect rect = list.RectOf(index);
        if (neighbour < 0 || neighbour >= list.itemsSource()->Count()) return float(step) * rect.width / 2;
        const Rect other = list.RectOf(neighbour);
        return other.XMin() + other.width / 2 - (rect.XMin() + rect.width / 2);
    }
};
DESCRIBE(HordeMilestoneProgressChunkResizer::Direction, VALUES(Left, Right))
DESCRIBE(HordeMilestoneProgressChunkResizer, BASE(Component) FIELDS(direction))

} // namespace Kvd::Features::HordeEvent::Presentation
