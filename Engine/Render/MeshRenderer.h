#pragma once
#include "Render/Renderer.h"

namespace Engine {

// Draws a mesh at its object's transform.
class MeshRenderer final : public Renderer {
public:
    Handle<Mesh> mesh;

    Mesh* GetMesh() override { return mesh.Get(); }
    Matrix MeshToWorld() const override;
};
DESCRIBED(MeshRenderer)

} // namespace Engine
