#include "Core/Views/ViewParts.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Gameplay::GameplayScripts {

DESCRIBE(ViewBehaviours, BASE(Component) FIELDS(behaviours))
DESCRIBE(ViewRenderers, BASE(Component))

const List<Handle<Renderer>>& ViewRenderers::Of(SceneObject& view) {
    if (const auto* cache = view.GetComponent<ViewRenderers>()) return cache->renderers;
    List<Handle<Renderer>>& all = view.AddComponent<ViewRenderers>().renderers;
    for (Renderer* renderer : view.GetComponentsInChildren<Renderer>(true)) all.Add(renderer);
    return all;
}

} // namespace Kvd::Gameplay::GameplayScripts
