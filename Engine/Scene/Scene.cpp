#include "Scene/Scene.h"

namespace Engine {

Scene::~Scene() {
    while (!_roots.empty()) _roots.back()->DestroyNow();
}

SceneObject& Scene::Add(std::unique_ptr<SceneObject> root) {
    SceneObject& added = *_roots.emplace_back(std::move(root));
    added._scene = this;
    added.UpdateActivity();
    return added;
}

} // namespace Engine
