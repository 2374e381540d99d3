#pragma once
#include "Streams/Subject.h"
#include "Ui/RectTransform.h"

namespace Kvd::UiExt {

// Publishes the changes of its object's rectangle and parent as streams.
class UIBehaviourRX final : public Component, public IRectChanged, public IHierarchyChanged {
public:
    // Returns that of the object, which is added if there is none.
    static UIBehaviourRX& Of(SceneObject& object);

    const Subject<> onRectTransformDimensionsChange, onTransformParentChanged;

private:
    void RectChanged() override { onRectTransformDimensionsChange.OnNext(); }
    void ParentChanged() override { onTransformParentChanged.OnNext(); }
};
DESCRIBED(UIBehaviourRX)

} // namespace Kvd::UiExt
