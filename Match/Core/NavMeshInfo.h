#pragma once
#include "Navigation/NavMesh.h"

namespace Common {

// The kinds of agents that walk, and the areas of the ground that they may walk on. A mask has a bit for each area.
struct NavMeshInfo {
    static constexpr const char *Name_Humanoid = "Humanoid", *Name_R0_6 = "Agent_R0.6", *Name_R0_8 = "Agent_R0.8",
                                *Name_R2 = "Agent_R2.0", *Name_H2_5 = "Agent_H2.5";

    struct AgentType {
        std::string_view name;
        NavAgent size;
    };
    // Indexed by agent type id.
    static constexpr AgentType AgentIDs[] = {{Name_Humanoid, {.radius = 0.5f}}, {Name_R0_6, {.radius = 0.6f}},
        {Name_R0_8, {.radius = 0.8f}}, {Name_R2, {.radius = 2}}, {Name_H2_5, {.radius = 0.5f, .height = 2.5f}}};
    static constexpr int32_t DefaultAgentID = 0;
    static constexpr float DefaultAgentRadius = AgentIDs[DefaultAgentID].size.radius;
    // Up to this type id, each agent type can walk on a subset of the ground of the types before it.
    static constexpr int32_t MAX_INDEX_FOR_REACHABLE_CHECK = 3;

    // The areas: jump links, and for each agent type the ground that is wide enough for it.
    static constexpr int32_t JumpAreaNavMesh = 2, JumpAreaNavMeshMask = 1 << JumpAreaNavMesh;
    static constexpr int32_t AreaMasks[] = {1 << 3, 1 << 4, 1 << 5, 1 << 6, 1 << 7};

    // Returns the type id of an agent type, or nothing for an unknown name.
    static constexpr std::optional<int32_t> GetNavMeshAgentIndex(std::string_view name) {
        const auto* found = std::ranges::find(AgentIDs, name, &AgentType::name);
        return found == std::end(AgentIDs) ? std::nullopt : std::optional<int32_t>(found - AgentIDs);
    }
};

} // namespace Common
