/*
 * Finds the solid colliders of the current level and draws boxes as line renderers. The two are
 * independent: Show takes any boxes, and it keeps its lines between calls to reuse them.
 */
#include "MatchCheats/ColliderOutlines.h"

#include "Core/Components/Singleton.h"
#include "Rooms/Level/LevelEnter.h"
#include "Scene/Instantiate.h"

namespace Gameplay::Cheats {

List<Handle<Collider>> FindMapColliders(Contexts& contexts) {
    constexpr float StepHeight = 0.5f;
    List<Handle<Collider>> colliders;
    const SingletonEntity match = contexts.singleton.uniqueEntity();
    if (!match.Has<LevelDataComponent>() || !match.Get<LevelDataComponent>().levelEnter) return colliders;
    SceneObject* level = &match.Get<LevelDataComponent>().levelEnter->Object();
    // The floor is taken from the entrance before the loop climbs to the topmost parent, whose
    // whole tree is searched. With a floor at 0, a collider whose top is at 0.5 is left out and
    // one at 0.7 is kept.
    const float floor = level->transform.position().y;
    while (level->Parent()) level = level->Parent();
    for (Collider* collider : level->GetComponentsInChildren<Collider>())
        if (collider->enabled() && !collider->isTrigger() && collider->Bounds().max.y > floor + StepHeight)
            colliders.Add(collider);
    return colliders;
}

// Corner 5 is 1 + 4, so it has the maximum x and z and the minimum y. Neighbours in the walk
// differ in one bit, which makes each step an edge. One unbroken line needs 15 steps for the
// twelve edges, so three are drawn twice.
void ColliderOutlines::Show(std::span<const Physics::Aabb> boxes) {
    // A walk along all twelve edges. The bits of a corner say on which axes it lies at the maximum.
    constexpr int32_t Walk[] = {0, 1, 5, 4, 0, 2, 3, 1, 3, 7, 5, 7, 6, 4, 6, 2};
    // Surplus lines are destroyed and missing ones added, so that line i belongs to box i. An
    // empty span removes them all, as the destructor does.
    for (; _lines.size() > boxes.size(); _lines.pop_back())
        if (_lines.back()) _lines.back()->Object().Destroy();
    while (_lines.size() < boxes.size()) {
        Application& application = Application::Get();
        SceneObject& line =
            application.LastingScene().Add(Copy(application.GetTemplates().Get("Debug/ColliderOutline")));
        _lines.emplace_back(line.GetComponent<LineRenderer>());
    }
    for (size_t i = 0; i < boxes.size(); i++) {
        const auto& [min, max] = boxes[i];
        _lines[i]->positions.Clear();
        for (const int32_t corner : Walk)
            _lines[i]->positions.Add(
                {corner & 1 ? max.x : min.x, corner & 2 ? max.y : min.y, corner & 4 ? max.z : min.z});
    }
}

} // namespace Gameplay::Cheats
