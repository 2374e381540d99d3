#pragma once
#include "Scene/SceneObject.h"

namespace Gameplay {

// Marks the edge of a ledge that bots may drop from, or the place where they land.
struct JumpPoint final : Component {
    bool isEnd = false; // the landing place
};
DESCRIBED(JumpPoint)

} // namespace Gameplay

namespace Kvd::Features::Gameplay::LevelGenerator {

// A drop that is placed by hand, between two objects. Not used by the game.
struct OffMeshLink final : Component {
    Handle<SceneObject> startTransform, endTransform;
};
DESCRIBED(OffMeshLink)

// Turns the jump points and hand-placed links of the loaded level into one-way navigation links.
struct JumpPoints {
    static constexpr const char *NavMeshLinksName = "NavMeshLinks", *NavMeshLinkName = "NavMeshLink";
    // How far from a point the navigation mesh is searched, in metres.
    static constexpr float NavmeshSampleDist = 0.2f;
    static constexpr float JumpMaxHeight = 5;     // free space above a landing place
    static constexpr float JumpMaxForward = 2.5f; // from the edge to the landing place

    // Needs the level's navigation meshes.
    static void Prepare();
};

} // namespace Kvd::Features::Gameplay::LevelGenerator
