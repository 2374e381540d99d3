#include "Screens/Quests/ChunkedSlider.h"

#include "Bindings/BindingElement.h"
#include "Scene/Instantiate.h"

namespace Kvd::Quests::Presentation {

DESCRIBE(ChunkedSlider, BASE(Component) FIELDS(emptyChunk, filledChunk, parent))

void ChunkedSlider::Start() {
    emptyChunk->activeSelf(false);
    filledChunk->activeSelf(false);
}

void ChunkedSlider::LateUpdate() {
    if (!std::exchange(_isDirty, false)) return;
    Fill(_filledChunks, *filledChunk, _currentValue, true);
    Fill(_emptyChunks, *emptyChunk, _targetValue - _currentValue, false);
}

void ChunkedSlider::Fill(Chunks& chunks, const SceneObject& original, int32_t count, bool atFront) const {
    while (std::ssize(chunks) < count) {
        chunks.emplace_back(&Instantiate(original, parent.Get()));
        if (atFront) chunks.back()->siblingIndex(0);
    }
    for (int32_t i = 0; i < std::ssize(chunks); i++) chunks[i]->activeSelf(i < count);
}

// Both truncate the bound value toward zero.
class ChunkedSliderCurrentValueBinding final : public Mvvm::ControlBinding<ChunkedSlider, float> {
    bool CanRead() const override { return true; }
    Any GetValue() const override { return static_cast<float>(target->currentValue()); }
    void Set(const float& value) override { target->currentValue(static_cast<int32_t>(value)); }
};
DESCRIBE(ChunkedSliderCurrentValueBinding, BASE(Mvvm::BindingElement) FIELDS(target))

class ChunkedSliderTargetValueBinding final : public Mvvm::ControlBinding<ChunkedSlider, float> {
    bool CanRead() const override { return true; }
    Any GetValue() const override { return static_cast<float>(target->targetValue()); }
    void Set(const float& value) override { target->targetValue(static_cast<int32_t>(value)); }
};
DESCRIBE(ChunkedSliderTargetValueBinding, BASE(Mvvm::BindingElement) FIELDS(target))

} // namespace Kvd::Quests::Presentation
