#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

// Root objects that come and go together.
class Scene : public EngineObject {
public:
    explicit Scene(String name) : name(std::move(name)) {}
    ~Scene() override;

    const String name;

    const std::vector<std::unique_ptr<SceneObject>>& Roots() const { return _roots; }
    SceneObject& Add(std::unique_ptr<SceneObject> root);
    SceneObject& Add(String rootName) { return Add(std::make_unique<SceneObject>(std::move(rootName))); }

private:
    friend class SceneObject;

    std::vector<std::unique_ptr<SceneObject>> _roots;
};

} // namespace Engine
