#include "UiExt/UIBehaviourRX.h"

#include "Types/Describe.h"

namespace Kvd::UiExt {

DESCRIBE(UIBehaviourRX, BASE(Component))

UIBehaviourRX& UIBehaviourRX::Of(SceneObject& object) {
    auto* const own = object.GetComponent<UIBehaviourRX>();
    return own ? *own : object.AddComponent<UIBehaviourRX>();
}

} // namespace Kvd::UiExt
