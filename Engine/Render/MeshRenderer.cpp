#include "Render/MeshRenderer.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(MeshRenderer, BASE(Component) FIELDS(mesh, sortingOrder))

static std::vector<MeshRenderer*> all;

const std::vector<MeshRenderer*>& MeshRenderer::All() { return all; }
void MeshRenderer::OnEnable() { all.push_back(this); }
void MeshRenderer::OnDisable() { std::erase(all, this); }

} // namespace Engine
