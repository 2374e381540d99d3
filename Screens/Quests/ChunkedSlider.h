#pragma once
#include "Scene/SceneObject.h"

namespace Kvd::Quests::Presentation {

// Shows progress as a row of cells: a filled one for each unit reached, then an empty one for each unit missing.
class ChunkedSlider final : public Component, public ILateUpdate {
public:
    // The templates of the cells, and the object under which the cells are instantiated.
    Handle<SceneObject> emptyChunk, filledChunk, parent;

    int32_t currentValue() const { return _currentValue; }
    void currentValue(int32_t value) { _isDirty |= std::exchange(_currentValue, value) != value; }
    int32_t targetValue() const { return _targetValue; }
    void targetValue(int32_t value) { _isDirty |= std::exchange(_targetValue, value) != value; }

private:
    using Chunks = std::vector<Handle<SceneObject>>;

    void Start() override;
    void LateUpdate() override;
    // Shows `count` cells of the list. Cells are reused and never destroyed.
    void Fill(Chunks& chunks, const SceneObject& original, int32_t count, bool atFront) const;

    int32_t _currentValue = 0, _targetValue = 0;
    bool _isDirty = true;
    Chunks _filledChunks, _emptyChunks;
};
DESCRIBED(ChunkedSlider)

} // namespace Kvd::Quests::Presentation
