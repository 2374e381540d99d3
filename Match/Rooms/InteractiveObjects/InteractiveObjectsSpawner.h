#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Rooms.h"
#include "Rooms/Level/Loader.h"

namespace Kvd::Features::Gameplay::InteractiveObjects {

struct InteractiveObject {
    Ref<InteractiveObjectRef> interactiveObjectRef;
    const SceneObject* prefab = nullptr;
};

// Loads the templates of the current room's objects: each once, in the order of the static data. Those for subscribers
// stay away while the player can't subscribe yet.
Async<std::vector<InteractiveObject>> LoadInteractiveObjects(
    Contexts* contexts, LevelGenerator::ILoader* loader, CancellationToken token);

// Puts each object on a spawn point with its tag, drawn from the seed, and creates its entity. An object whose tag no
// point carries is left out. Without a parent the objects become roots of the scene.
Async<> SpawnInteractiveObjects(Contexts* contexts, std::vector<InteractiveObject> objects, Handle<SceneObject> parent,
    int64_t seed, CancellationToken token);

// Destroys the entities whose object went with a failed attempt of the generator.
void RemoveInteractiveObjectsWithoutView(GameContext& game);

} // namespace Kvd::Features::Gameplay::InteractiveObjects
