#include "Core/Views/ThroughWalls.h"

#include "Core/Views/ViewParts.h"
#include "Models/Figure.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

void OutlineThroughWalls(SceneObject& view, OutlineKind kind) {
    for (const Handle<Renderer>& renderer : ViewRenderers::Of(view)) {
        Figure* figure = renderer ? renderer->As<Figure>() : nullptr;
        if (!figure) continue;
        figure->drawnLayer = kind == OutlineKind::None ? -1 : Common::LayerConsts::OutilineLayer;
        figure->outlineColor = kind == OutlineKind::Danger ? Color{1, 0.36f, 0.3f} : Color{1, 0.82f, 0.48f};
    }
}

} // namespace Gameplay
