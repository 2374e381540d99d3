#include "Scene/FindObject.h"

namespace Engine {

SceneObject* FindDescendant(const SceneObject& root, std::string_view name) {
    std::vector<const SceneObject*> queue = {&root};
    for (size_t i = 0; i < queue.size(); i++)
        for (const auto& child : queue[i]->Children()) {
            if (child->name == name) return child.get();
            queue.push_back(child.get());
        }
    return nullptr;
}

SceneObject* FindObject(const SceneObject& root, std::string_view path) {
    constexpr std::string_view anyDepth = "**/";
    if (path.empty()) return const_cast<SceneObject*>(&root);
    return path.starts_with(anyDepth) ? FindDescendant(root, path.substr(anyDepth.size())) : root.FindChild(path);
}

} // namespace Engine
