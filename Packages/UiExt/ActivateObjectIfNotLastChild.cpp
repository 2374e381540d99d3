#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::UiExt {

// Marks a sibling that ActivateObjectIfNotLastChild does not count. Not used by the game.
class ActivateObjectIfNotLastChild_SkipMarker final : public Component {};
DESCRIBE(ActivateObjectIfNotLastChild_SkipMarker, BASE(Component))

// Shows a target, such as a separator, unless its own object is the last active one among its siblings. Not used by the
// game.
class ActivateObjectIfNotLastChild final : public Component, public IUpdate {
public:
    Handle<SceneObject> target;

private:
    void Update() override {
        const SceneObject* last = nullptr;
        for (const auto& sibling : Object().Parent()->Children())
            if (sibling->activeSelf() && !sibling->GetComponent<ActivateObjectIfNotLastChild_SkipMarker>())
                last = sibling.get();
        target->activeSelf(last != &Object());
    }
};
DESCRIBE(ActivateObjectIfNotLastChild, BASE(Component) FIELDS(target))

} // namespace Kvd::UiExt
