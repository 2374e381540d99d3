#include "Render/MeshRenderer.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(MeshRenderer, BASE(Renderer) FIELDS(mesh))

Matrix MeshRenderer::MeshToWorld() const { return Object().transform.LocalToWorld(); }

} // namespace Engine
