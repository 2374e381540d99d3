#include "Core/Animators/AnimationStatesManager.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(AnimationStatesManager, BASE(Component) FIELDS(_animator))

bool AnimationStatesManager::CheckIfActive(AnimState state) {
    if (!_animator || !_animator->IsInitialized()) return false;
    if (_indexedController != _animator->controller()) {
        const std::vector<StateHelper*> found = _animator->FindBehaviours<StateHelper>();
        _helpers.assign(found.begin(), found.end());
        _indexedController = _animator->controller();
    }
    return std::ranges::any_of(
        _helpers, [&](const StateHelper* helper) { return helper->isActive() && helper->states.Contains(state); });
}

} // namespace Gameplay
