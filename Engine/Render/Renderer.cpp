#include "Render/Renderer.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Renderer, BASE(Component) FIELDS(sortingOrder, probeAnchor))

static std::vector<Renderer*> all;

const std::vector<Renderer*>& Renderer::All() { return all; }
void Renderer::OnEnable() { all.push_back(this); }
void Renderer::OnDisable() { std::erase(all, this); }

} // namespace Engine
