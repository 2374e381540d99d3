/*
 * Compares cutting one obstacle into a finished navigation mesh with building such a mesh from the
 * colliders. The room is built once, then each run switches the obstacle off and on, runs a frame
 * after each switch and searches a path. The other side builds a second, disabled surface twice,
 * so both sides count two operations.
 */
#include "Benchmarks/Support/Compare.h"
#include "Navigation/NavMeshObstacle.h"
#include "Navigation/NavMeshSurface.h"
#include "Navigation/Navigation.h"
#include "Physics/Collider.h"
#include "Scene/Application.h"

// A room of 60 by 60 m with 100 pillars. A walker halts or walks on in each frame, and then a path is searched.
BENCH(world, Carving) {
    constexpr Vector3 raised = {0, Navigation::RaisedLayerOffset, 0};
    Application application;
    const auto addBox = [&](Vector3 center, Vector3 size) {
        SceneObject& box = application.ActiveScene().Add("Box");
        box.transform.position(center);
        box.AddComponent<Collider>().size(size);
    };
    addBox({30, -0.5f, 30}, {60, 1, 60});
    for (int32_t row = 0; row < 10; row++)
        for (int32_t column = 0; column < 10; column++) addBox({3.0f + column * 6, 1.5f, 3.0f + row * 6}, {1, 3, 1.5f});
    auto& surface = application.ActiveScene().Add("Surface").AddComponent<NavMeshSurface>();
    surface.Build();
    auto& obstacle = application.ActiveScene().Add("Walker").AddComponent<NavMeshObstacle>();
    // 12, 12 lies halfway on the straight line from 6, 6 to 18, 18, so the obstacle stands in the
    // way of the path searched below.
    obstacle.center = Vector3{12, 0, 12} + raised;
    auto& rebuilt = application.ActiveScene().Add("Rebuilt").AddComponent<NavMeshSurface>();
    rebuilt.area = 1;
    rebuilt.enabled(false);

    Bench::Compare("Carve an obstacle, against a full build", 0.03, 2, [&] {
        for (const bool isHalted : {false, true}) {
            obstacle.enabled(isHalted);
            application.RunFrame(0.001);
            Bench::Keep(Navigation::FindPath(Vector3{6, 0, 6} + raised, Vector3{18, 0, 18} + raised, 1));
        }
    }, [&] {
        for (int32_t i = 0; i < 2; i++) rebuilt.Build();
    });
}
