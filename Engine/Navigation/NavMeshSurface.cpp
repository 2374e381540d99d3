#include "Navigation/NavMeshSurface.h"

#include "Navigation/NavMesh.h"
#include "Navigation/NavMeshLink.h"
#include "Navigation/NavMeshModifierVolume.h"
#include "Navigation/NavMeshObstacle.h"
#include "Navigation/Navigation.h"
#include "Physics/Collider.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(NavMeshSurface, BASE(Component) FIELDS(agentTypeID, agent, area, layers))

namespace {

NavGeometry CollectGeometry(int32_t layers) {
    NavGeometry geometry;
    for (const Collider* collider : Application::Get().FindComponents<Collider>()) {
        const SceneObject& object = collider->Object();
        if (collider->IsActive() && !collider->isTrigger() && (layers >> object.layer() & 1) && object.LivesOn())
            geometry.solids.push_back(collider->Shape());
    }
    for (const NavMeshModifierVolume* volume : NavMeshModifierVolume::All()) {
        if (!volume->Object().LivesOn()) continue;
        const Transform& transform = volume->Object().transform;
        const Matrix& toWorld = transform.LocalToWorld();
        const Vector3 scale = {Length(toWorld.Column(0)), Length(toWorld.Column(1)), Length(toWorld.Column(2))};
        geometry.unwalkable.push_back(
            {toWorld.TransformPoint(volume->center), transform.rotation(), volume->size * scale * 0.5f});
    }
    return geometry;
}

} // namespace

NavMeshSurface::NavMeshSurface() = default;
NavMeshSurface::~NavMeshSurface() = default;

void NavMeshSurface::Build() {
    const auto heightfields = std::make_shared<NavHeightfields>(CollectGeometry(layers), agent);
    _ground = std::make_unique<NavMesh>(heightfields, area);
    _raised = std::make_unique<NavMesh>(heightfields, area);
    _linksVersion = 0;
    TakeObstacles();
    _frames = Application::Get().Frames(Phase::Input).Subscribe([this](float) { TakeObstacles(); });
}

// The raised layer changes whenever a walker halts, and most agent types are not in use: its tiles are rebuilt by the
// next query. The ground layer is rebuilt at once, because worker threads read it.
void NavMeshSurface::TakeObstacles() {
    std::vector<NavCylinder> onGround, onRaised;
    for (NavMeshObstacle* obstacle : NavMeshObstacle::All()) {
        NavCylinder cylinder = obstacle->Cylinder();
        if (Navigation::IsRaised(cylinder.center))
            cylinder.center.y -= Navigation::RaisedLayerOffset;
        else
            onGround.push_back(cylinder);
        onRaised.push_back(cylinder);
    }
    _ground->SetObstacles(std::move(onGround));
    _raised->SetObstacles(std::move(onRaised));
    _ground->Refresh();
}

NavMesh& NavMeshSurface::Refreshed(bool isRaised) {
    if (std::exchange(_linksVersion, NavMeshLink::Version()) != NavMeshLink::Version()) {
        std::vector<NavConnection> links;
        for (const NavMeshLink* link : NavMeshLink::All())
            if (link->agentTypeID == agentTypeID) links.push_back(link->Connection());
        _ground->SetLinks(links);
        _raised->SetLinks(std::move(links));
    }
    NavMesh& mesh = isRaised ? *_raised : *_ground;
    mesh.Refresh();
    return mesh;
}

} // namespace Engine
