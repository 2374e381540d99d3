#pragma once
#include "Render/Material.h"
#include "Render/Mesh.h"
#include "Scene/Component.h"

namespace Engine {

// Shows a mesh where its object stands.
class MeshRenderer final : public Component {
public:
    Handle<Mesh> mesh;
    std::vector<Handle<Material>> materials; // one for each part of the mesh
    ShaderValues values;                     // that come before those of the materials
    int32_t sortingOrder = 0;                // among those of the same queue, lower ones are drawn first

    // All that are active.
    static const std::vector<MeshRenderer*>& All();

protected:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(MeshRenderer)

} // namespace Engine
