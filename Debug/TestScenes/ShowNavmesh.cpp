#include "Navigation/NavMesh.h"
#include "Navigation/NavMeshSurface.h"
#include "Render/MeshRenderer.h"
#include "TestScenes/TestScene.h"
#include "Types/Describe.h"

namespace Roomfall {

// Shows the navigation mesh of one area slightly above the floor, by the mesh renderer of its object.
struct ShowNavmesh final : TestScene {
    int32_t area = 0;

private:
    void Begin() override {
        constexpr Vector3 lift{0, 0.1f, 0};
        MeshData data;
        for (NavMeshSurface* surface : NavMeshSurface::All()) {
            if (surface->area != area) continue;
            if (!surface->IsBuilt()) surface->Build();
            for (const Vector3 corner : surface->Ground().Triangulate()) {
                data.indices.push_back(data.vertices.size());
                data.vertices.push_back({corner + lift});
            }
        }
        _mesh.Swap(data);
        Object().RequireComponent<MeshRenderer>().mesh = &_mesh;
    }

    Mesh _mesh;
};
DESCRIBE(ShowNavmesh, BASE(TestScene) FIELDS(area))

} // namespace Roomfall
