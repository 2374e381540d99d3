/*
 * Compares the engine's frame and its search for components with plain loops over 10,000
 * components. Spinner does almost nothing in Update, so the time is mostly the cost of reaching
 * it.
 */
#include "Benchmarks/Support/Compare.h"
#include "Scene/Application.h"

namespace {

struct Spinner final : Component, IUpdate {
    float angle = 0;

    void Update() override { angle += 0.5f; }
};

} // namespace

BENCH(ground, Frames) {
    Application application;
    std::vector<IUpdate*> plain;
    // Both sides update the same components, which the scene owns; plain only points to them.
    for (int i = 0; i < 10000; i++) plain.push_back(&application.ActiveScene().Add("object").AddComponent<Spinner>());
    Bench::Compare("Frame of 10,000 components", 2, 10000, [&] { application.RunFrame(0.001); }, [&] {
        for (IUpdate* component : plain) component->Update();
    });
}

BENCH(ground, Components) {
    Application application;
    SceneObject& root = application.ActiveScene().Add("root");
    for (int i = 0; i < 10000; i++) root.AddChild("object").AddComponent<Spinner>();
    std::vector<Component*> plain = root.GetComponentsInChildren<Component>();
    Bench::Compare("Find 10,000 components as an interface", 0.5, 10000,
        [&] { Bench::Keep(root.GetComponentsInChildren<IUpdate>()); }, [&] {
        std::vector<IUpdate*> found;
        // A cast from one base of Spinner to the other, resolved at run time for each component.
        for (Component* component : plain) found.push_back(dynamic_cast<IUpdate*>(component));
        Bench::Keep(found);
    });
}
