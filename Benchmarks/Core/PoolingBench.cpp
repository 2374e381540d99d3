/*
 * Checks that a pooled object can be taken, run for a frame and given back 1,000 times without a
 * single call of operator new.
 */
#include "Benchmarks/Support/Compare.h"
#include "Pooling/GameObjectPool.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

using namespace Kvd::Pooling;

namespace Bench {

struct Blinking final : Component, IUpdate {
    void Update() override {}
};
DESCRIBED(Blinking)
DESCRIBE(Blinking, BASE(Component))

} // namespace Bench

BENCH(core, Pools) {
    Application application;
    SceneObject effect{"effect"};
    effect.AddChild("light").AddComponent<Bench::Blinking>();
    SceneObject& match = application.ActiveScene().Add("match");
    GameObjectPool pool;
    // One use before the count starts creates the first instance and lets containers grow, so that
    // only the reuse is counted.
    pool.Release(&pool.GetInstance(&effect, &match));
    application.RunFrame(0.01);

    const int64_t before = Bench::Allocations();
    for (int i = 0; i < 1000; i++) {
        pool.Release(&pool.GetInstance(&effect, &match));
        application.RunFrame(0.01);
    }
    Bench::Count("Memory taken by 1,000 uses of a pooled object", Bench::Allocations() - before, 0);
}
