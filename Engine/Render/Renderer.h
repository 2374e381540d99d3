#pragma once
#include "Render/Material.h"
#include "Render/Mesh.h"
#include "Scene/Component.h"

namespace Engine {

class CullingResults;
class SceneObject;

// Shows something in the world.
class Renderer : public Component {
public:
    List<Handle<Material>> materials; // one for each part of the mesh
    ShaderValues values;              // that come before those of the materials
    int32_t sortingOrder = 0;         // among those of the same queue, lower ones are drawn first
    Handle<SceneObject> probeAnchor;  // whose place says how it is lit; without any, its own

    // Returns all active renderers.
    static const std::vector<Renderer*>& All();

    // The mesh to draw in this frame, or nullptr, and its matrix.
    virtual Mesh* GetMesh() { return nullptr; }
    virtual Matrix MeshToWorld() const { return Matrix(); }
    // Adds its draw calls for one view: by default each part of that mesh with its material.
    virtual void Submit(CullingResults& results);

protected:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(Renderer)

} // namespace Engine
