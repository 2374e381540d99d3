#include "Render/Renderer.h"

#include "Render/CullingResults.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Renderer, BASE(Component) FIELDS(materials, sortingOrder, probeAnchor))

static std::vector<Renderer*> all;

const std::vector<Renderer*>& Renderer::All() { return all; }
void Renderer::OnEnable() { all.push_back(this); }
void Renderer::OnDisable() { std::erase(all, this); }

void Renderer::Submit(CullingResults& results) {
    Mesh* mesh = GetMesh();
    if (!mesh) return;
    const float distance = results.DistanceTo(Object().transform.position());
    for (int32_t part = 0; part < std::min<int32_t>(materials.Count(), mesh->PartCount()); part++)
        results.Add(
            {mesh, materials[part].Get(), MeshToWorld(), part, &values, Object().layer(), sortingOrder, distance});
}

} // namespace Engine
