#pragma once
#include "Navigation/ActiveComponents.h"
#include "Navigation/NavTypes.h"
#include "Streams/CompositeDisposable.h"

namespace Engine {

class NavMesh;

// Owns the navigation mesh of one agent type. While it is active, the queries of Navigation.h whose area mask has its
// area go to it.
class NavMeshSurface : public ActiveComponents<NavMeshSurface> {
public:
    NavMeshSurface();
    ~NavMeshSurface() override;

    int32_t agentTypeID = 0;
    NavAgent agent;
    int32_t area = 0;    // 0 to 15
    int32_t layers = -1; // of the colliders to build from

    // Builds the mesh from the active colliders of all scenes, on worker threads, and returns when it is done.
    void Build();
    bool IsBuilt() const { return _ground != nullptr; }

    // The ground layer as it was at the start of the frame. Thread-safe.
    const NavMesh& Ground() const { return *_ground; }
    // A layer with its links and changed tiles brought up to date. Main thread only.
    NavMesh& Refreshed(bool isRaised);

private:
    void TakeObstacles();

    std::unique_ptr<NavMesh> _ground, _raised;
    uint32_t _linksVersion = 0;
    Disposable _frames;
};
DESCRIBED(NavMeshSurface)

} // namespace Engine
