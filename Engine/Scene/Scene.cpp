#include "Scene/Application.h"

namespace Engine {

void Scene::End() {
    _hasEnded = true;
    // The callbacks may remove any of these roots. What they add never wakes.
    for (size_t i = _roots.size(); i-- > 0;)
        if (i < _roots.size()) _roots[i]->DestroyNow();
    ClearHandles();
}

SceneObject& Scene::Add(std::unique_ptr<SceneObject> root) {
    SceneObject& added = *root;
    if (_hasEnded) {
        added.End();
        Application::Get()._destroyed.push_back(std::move(root));
        return added;
    }
    _roots.push_back(std::move(root));
    added._scene = this;
    added.UpdateActivity();
    return added;
}

} // namespace Engine
