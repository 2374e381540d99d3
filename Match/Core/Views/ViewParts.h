#pragma once
#include "Render/Renderer.h"

// Lists on the root of a character's view.
namespace Kvd::Gameplay::GameplayScripts {

// Components below the root that the character's entity gets, like those on the root itself.
struct ViewBehaviours final : Component {
    List<Handle<Component>> behaviours;
};
DESCRIBED(ViewBehaviours)

// Caches the renderers of a pooled view, with those of pieces that come off later.
struct ViewRenderers final : Component {
    List<Handle<Renderer>> renderers;

    // Returns the list of this view; the first call collects it.
    static const List<Handle<Renderer>>& Of(SceneObject& view);
};
DESCRIBED(ViewRenderers)

} // namespace Kvd::Gameplay::GameplayScripts

using Kvd::Gameplay::GameplayScripts::ViewBehaviours;
using Kvd::Gameplay::GameplayScripts::ViewRenderers;
