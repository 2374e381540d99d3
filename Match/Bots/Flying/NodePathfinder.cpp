#include "Bots/Flying/NodePathfinder.h"

namespace Gameplay::AI::NodePathfinder {

// Cuts every inner corner.
static std::vector<Vector3> ChaikinCurve(const std::vector<Vector3>& points) {
    std::vector<Vector3> result = {points.front()};
    for (size_t i = 1; i + 1 < points.size(); i++) {
        result.push_back(points[i] + (points[i - 1] - points[i]) * 0.25f);
        result.push_back(points[i] + (points[i + 1] - points[i]) * 0.25f);
    }
    result.push_back(points.back());
    return result;
}

std::shared_ptr<PathRequest> NodePathfinder::RequestPath(Vector3 startPos, Vector3 endPos) {
    return Enqueue({grid.GetNearestNode(startPos), grid.GetNearestNode(endPos)});
}

std::shared_ptr<PathRequest> NodePathfinder::RequestLevelCircularPath(
    Vector3 center, float agentRadius, float pathRadius) {
    constexpr int32_t waypoints = 12;
    std::vector<PathNode*> nodes;
    for (int32_t i = 0; i < waypoints; i++) {
        const float angle = 2 * std::numbers::pi_v<float> * i / waypoints;
        const Vector3 outwards = {std::sin(angle), 0, std::cos(angle)};
        float radius = pathRadius;
        while (!grid.GetNode(center + outwards * radius) && radius > agentRadius) radius--;
        nodes.push_back(grid.GetNode(center + outwards * radius));
    }
    nodes.push_back(nodes.front());
    return Enqueue(std::move(nodes));
}

std::shared_ptr<PathRequest> NodePathfinder::Enqueue(std::vector<PathNode*> nodes) {
    if (std::ranges::find(nodes, nullptr) != nodes.end()) return nullptr;
    const auto request = std::make_shared<PathRequest>(PathRequest{.nodes = std::move(nodes)});
    _pathRequests.push_back(request);
    return request;
}

void NodePathfinder::Update() {
    for (int32_t budget = MaxNodesPerFrame; budget > 0 && !_pathRequests.empty();) {
        const std::shared_ptr<PathRequest> request = _pathRequests.front().lock();
        if (request && !_endNode) {
            _leg = _expandedNodes = 0;
            StartLeg(*request);
        }
        for (; request && request->requestState == PathRequestState::Pending; CalculateStep(*request))
            if (budget-- == 0) return;
        _pathRequests.pop_front();
        _endNode = nullptr;
    }
}

void NodePathfinder::StartLeg(const PathRequest& request) {
    PathNode& start = *request.nodes[_leg];
    _endNode = request.nodes[_leg + 1];
    start.search = ++_search;
    start.Cost = 0;
    start.PrevPathNode = nullptr;
    _frontier.Clear();
    _frontier.Add(&start);
}

void NodePathfinder::CalculateStep(PathRequest& request) {
    if (_frontier.Count() == 0 || ++_expandedNodes > MaxNodesPerRequest) {
        request.requestState = PathRequestState::Failed;
        return;
    }
    PathNode& node = *_frontier.Remove();
    if (&node == _endNode) {
        AppendPath(request);
        if (++_leg + 1 < request.nodes.size()) return StartLeg(request);
        request.requestState = PathRequestState::Complete;
        return;
    }
    grid.ForEachNeighbour(node, [&](PathNode& next, float weight) {
        // An occupied goal is entered all the same: failing there would take the whole budget.
        if (next.IsOccupied && &next != _endNode) return;
        const bool isNew = std::exchange(next.search, _search) != _search;
        if (!isNew && next.Cost <= node.Cost + weight) return;
        next.Cost = node.Cost + weight;
        next.PrevPathNode = &node;
        if (isNew) _frontier.Add(&next);
    });
}

void NodePathfinder::AppendPath(PathRequest& request) const {
    std::vector<Vector3> points;
    for (const PathNode* node = _endNode; node; node = node->PrevPathNode) points.push_back(node->Position);
    std::ranges::reverse(points);
    points = ChaikinCurve(ChaikinCurve(ChaikinCurve(points)));
    request.path.insert(request.path.end(), points.begin(), points.end());
}

// The estimate is a squared distance and so too high: searches are quick, and paths need not be the shortest.
float NodePathfinder::GetCost(const PathNode& node) const {
    const Vector3 toEnd = _endNode->Position - node.Position;
    const float level = std::max(std::abs(toEnd.x), std::abs(toEnd.z));
    return node.Cost + toEnd.y * toEnd.y + level * level;
}

} // namespace Gameplay::AI::NodePathfinder
