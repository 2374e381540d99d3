#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

// A set of root objects that are loaded and unloaded together.
class Scene : public EngineObject {
public:
    explicit Scene(String name) : name(std::move(name)) {}

    const String name;

    const std::vector<std::unique_ptr<SceneObject>>& Roots() const { return _roots; }
    // Adds a root. In a closed scene it never wakes, and is destroyed at the end of the frame.
    SceneObject& Add(std::unique_ptr<SceneObject> root);
    SceneObject& Add(String rootName) { return Add(std::make_unique<SceneObject>(std::move(rootName))); }

private:
    friend class SceneObject;
    friend class Application;

    void End();

    std::vector<std::unique_ptr<SceneObject>> _roots;
    bool _hasEnded = false;
};

} // namespace Engine
