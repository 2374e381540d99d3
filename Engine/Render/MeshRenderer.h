#pragma once
#include "Render/Renderer.h"

namespace Engine {

// Shows a mesh where its object stands.
class MeshRenderer final : public Renderer {
public:
    Handle<Mesh> mesh;

    Mesh* GetMesh() override { return mesh.Get(); }
    Matrix MeshToWorld() const override;
};
DESCRIBED(MeshRenderer)

} // namespace Engine
