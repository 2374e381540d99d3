#include "Render/CullingResults.h"
#include "Render/Mesh.h"
#include "Render/Renderer.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

// Draws a square of side 1 around its object's origin, which is seen from -Z.
class QuadRenderer final : public Renderer {
public:
    Mesh* GetMesh() override {
        if (_mesh.Data().vertices.empty()) {
            MeshData quad{.indices = {0, 1, 2, 0, 2, 3}};
            for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}})
                quad.vertices.push_back(
                    {.position = {corner.x - 0.5f, corner.y - 0.5f, 0}, .uv = corner, .normal = {0, 0, -1}});
            _mesh.Swap(quad);
        }
        return &_mesh;
    }
    Matrix MeshToWorld() const override { return Object().transform.LocalToWorld(); }
    void Submit(CullingResults& results) override {
        const Matrix toWorld = MeshToWorld();
        const float radius = std::max(Length(toWorld.Column(0)), Length(toWorld.Column(1)));
        if (results.frustum.Touches(Object().transform.position(), radius)) Renderer::Submit(results);
    }

private:
    Mesh _mesh{"Quad"};
};
DESCRIBE(QuadRenderer, BASE(Renderer))

} // namespace Engine
