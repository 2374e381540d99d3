#pragma once
#include "Core/Contexts.h"
#include "Particles/RibbonRenderer.h"
#include "Physics/Collider.h"

namespace Gameplay::Cheats {

// Returns the level's solid colliders that reach above the entrance's floor: walls, pillars and furniture.
List<Handle<Collider>> FindMapColliders(Contexts& contexts);

// Draws the edges of boxes.
class ColliderOutlines final {
public:
    ColliderOutlines() = default;
    ColliderOutlines(const ColliderOutlines&) = delete;
    ~ColliderOutlines() { Show({}); }

    // Replaces the boxes that were shown before.
    void Show(std::span<const Physics::Aabb> boxes);

private:
    std::vector<Handle<LineRenderer>> _lines;
};

} // namespace Gameplay::Cheats
