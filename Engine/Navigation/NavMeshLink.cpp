#include "Navigation/NavMeshLink.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(NavMeshLink, BASE(Component) FIELDS(agentTypeID, area, startPoint, endPoint, width) PROPERTIES(costModifier))

static uint32_t linksVersion = 1;

uint32_t NavMeshLink::Version() { return linksVersion; }

void NavMeshLink::costModifier(float value) {
    if (std::exchange(_costModifier, value) != value) linksVersion++;
}

NavConnection NavMeshLink::Connection() const {
    if (area < 0 || area > 15) throw ArgumentOutOfRangeException("area");
    const Matrix& toWorld = Object().transform.LocalToWorld();
    return {toWorld.TransformPoint(startPoint), toWorld.TransformPoint(endPoint), width / 2, area,
        std::max(1.0f, _costModifier)};
}

void NavMeshLink::OnEnable() {
    ActiveComponents::OnEnable();
    linksVersion++;
}

void NavMeshLink::OnDisable() {
    ActiveComponents::OnDisable();
    linksVersion++;
}

} // namespace Engine
