#pragma once
#include "Bots/Flying/MinHeap.h"
#include "Bots/Flying/PathGrid.h"
#include "Scene/Component.h"

#include <deque>

namespace Gameplay::AI::NodePathfinder {

enum class PathRequestState { Pending, Complete, Failed };

// A search that the requester owns and polls. Letting go of it cancels the search.
struct PathRequest {
    std::vector<PathNode*> nodes; // the waypoints, from the start on
    PathRequestState requestState = PathRequestState::Pending;
    std::vector<Vector3> path;
};

// Finds smoothed paths through the air for flying bots, one search at a time, spread over frames. Its budgets count
// expanded nodes, not time, so that a match plays the same on every machine.
struct NodePathfinder final : Component, IUpdate {
    static constexpr int32_t MaxNodesPerFrame = 1500, MaxNodesPerRequest = 15000;

    explicit NodePathfinder(Vector3 levelStart) : grid(levelStart) {}

    PathGrid grid;

    // Requests a path, which later frames compute. Returns nullptr when a waypoint has no node.
    std::shared_ptr<PathRequest> RequestPath(Vector3 startPos, Vector3 endPos);
    // A closed route through twelve points of a level circle, each drawn inwards until it lies in the air.
    std::shared_ptr<PathRequest> RequestLevelCircularPath(Vector3 center, float agentRadius, float pathRadius);

private:
    struct HeuristicComparison {
        const NodePathfinder* pathfinder;
        bool operator()(const PathNode* a, const PathNode* b) const {
            return pathfinder->GetCost(*a) < pathfinder->GetCost(*b);
        }
    };

    void Update() override;
    std::shared_ptr<PathRequest> Enqueue(std::vector<PathNode*> nodes);
    void StartLeg(const PathRequest& request);
    void CalculateStep(PathRequest& request);
    void AppendPath(PathRequest& request) const;
    float GetCost(const PathNode& node) const;

    std::deque<std::weak_ptr<PathRequest>> _pathRequests;
    MinHeap<PathNode*, HeuristicComparison> _frontier{{this}};
    PathNode* _endNode = nullptr; // of the leg being searched; nullptr between requests
    size_t _leg = 0;
    int32_t _expandedNodes = 0;
    uint32_t _search = 0;
};

} // namespace Gameplay::AI::NodePathfinder
