/*
 * Turns ledge markers and hand-placed drops into NavMeshLink objects that bots can follow
 * downwards. Prepare first collects the free edges and landing places, leaving out points that a
 * placed link already refers to. It then converts the placed links, and last pairs each remaining
 * edge with a landing place, which is used up by the match. Both paths end in SetNavMeshLinks,
 * which samples the navigation mesh, so the meshes must exist before Prepare runs.
 */
#include "Rooms/Level/JumpPoints.h"

#include "Core/NavMeshInfo.h"
#include "Navigation/NavMeshLink.h"
#include "Navigation/Navigation.h"
#include "Physics/Casts.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {
DESCRIBE(JumpPoint, BASE(Component) FIELDS(isEnd))
} // namespace Gameplay

namespace Kvd::Features::Gameplay::LevelGenerator {

DESCRIBE(OffMeshLink, BASE(Component) FIELDS(startTransform, endTransform))

namespace {

using Common::NavMeshInfo;

// The index of an agent's area mask also serves as its agent type, here and in SetNavMeshLinks.
// The result is empty when no mesh of that agent lies within the sample distance.
std::optional<Vector3> SampleJumpGround(Vector3 point, int32_t agentIndex = NavMeshInfo::DefaultAgentID) {
    return Navigation::Sample(point, JumpPoints::NavmeshSampleDist, NavMeshInfo::AreaMasks[agentIndex]);
}

// Adds a link for each agent type that has room to land. A larger agent starts further back and lands further out.
void SetNavMeshLinks(Vector3 top, Vector3 bottom, SceneObject& root) {
    auto object = std::make_unique<SceneObject>(JumpPoints::NavMeshLinkName);
    // The height is left out, so the object stays upright and its Z axis points from the edge
    // towards the landing place. Offsets along local Z therefore mean back or forward.
    const Quaternion rotation = Quaternion::LookRotation({bottom.x - top.x, 0, bottom.z - top.z});
    object->transform.localPosition(top);
    object->transform.localRotation(rotation);
    for (int32_t agent = 0; agent < std::ssize(NavMeshInfo::AreaMasks); agent++) {
        // An agent whose radius exceeds the default by 0.3 gets an offset of 0.3: it starts at
        // local z -0.3, and its landing is sampled 0.3 beyond `bottom`.
        const Vector3 offset = {0, 0, NavMeshInfo::AgentIDs[agent].size.radius - NavMeshInfo::DefaultAgentRadius};
        const std::optional<Vector3> landing = SampleJumpGround(bottom + rotation * offset, agent);
        if (!landing) continue;
        auto& link = object->AddComponent<NavMeshLink>();
        link.agentTypeID = agent;
        link.area = NavMeshInfo::JumpAreaNavMesh;
        link.startPoint = -offset;
        // Link points are local to the object, so the sampled world position is moved to the edge
        // and turned back by the inverse rotation.
        link.endPoint = rotation.Inverse() * (*landing - top);
    }
    root.AddChild(std::move(object));
}

struct TopBottomPoints {
    std::vector<Vector3> tops, bottoms;
};

TopBottomPoints PopulateTopBottomPoints(const std::vector<OffMeshLink*>& placedLinks) {
    TopBottomPoints points;
    for (const ::Gameplay::JumpPoint* point : Application::Get().FindComponents<::Gameplay::JumpPoint>()) {
        const Vector3 position = point->Object().transform.position();
        // The marker's kind decides which end of a placed link is compared, so an edge marker
        // standing on a link's end object still counts as free.
        const bool isLinked = std::ranges::any_of(placedLinks, [&](const OffMeshLink* link) {
            return (point->isEnd ? link->endTransform : link->startTransform).Get() == &point->Object();
        });
        if (isLinked || !SampleJumpGround(position)) continue;
        // Landing places also need free space overhead: a collider hit by the upward ray drops the
        // point. Edges skip this test.
        if (!point->isEnd)
            points.tops.push_back(position);
        else if (!Physics::Raycast({position, {0, 1, 0}}, JumpPoints::JumpMaxHeight, Common::LayerConsts::MoveMask)
                     .collider)
            points.bottoms.push_back(position);
    }
    return points;
}

// Removes and returns the nearest landing place that lies below the edge and in line with it along x or z.
std::optional<Vector3> TakeLandingPlace(std::vector<Vector3>& bottoms, Vector3 top) {
    constexpr float minDrop = 0.5f, maxSideways = 0.1f;
    auto best = bottoms.end();
    float bestForward = JumpPoints::JumpMaxForward;
    for (auto bottom = bottoms.begin(); bottom != bottoms.end(); ++bottom) {
        // The smaller horizontal distance counts as sideways, the larger as forward. From an edge
        // at x 0, z 0, a place at x 0.05, z 2 gives 0.05 and 2 and fits; one at x 1, z 1 is 1
        // sideways and is refused.
        const auto [sideways, forward] = std::minmax({std::abs(bottom->x - top.x), std::abs(bottom->z - top.z)});
        // A drop of exactly 0.5 passes, while a forward distance of exactly JumpMaxForward fails.
        // Of two equally near places the first is kept.
        if (bottom->y > top.y - minDrop || sideways >= maxSideways || forward >= bestForward) continue;
        best = bottom;
        bestForward = forward;
    }
    if (best == bottoms.end()) return std::nullopt;
    // Copied before the erase, which invalidates the iterator.
    const Vector3 landing = *best;
    bottoms.erase(best);
    return landing;
}

} // namespace

void JumpPoints::Prepare() {
    const std::vector<OffMeshLink*> placedLinks = Application::Get().FindComponents<OffMeshLink>();
    // Must run before the loop below destroys the links, because it reads their end objects.
    auto [tops, bottoms] = PopulateTopBottomPoints(placedLinks);
    SceneObject& root = Application::Get().ActiveScene().Add(NavMeshLinksName);
    for (OffMeshLink* link : placedLinks) {
        const std::optional<Vector3> top = SampleJumpGround(link->startTransform->transform.position());
        // A link whose start has no ground stays in the scene unconverted. Its markers were
        // already left out of `tops` and `bottoms`, so they aren't paired either.
        if (!top) continue;
        SetNavMeshLinks(*top, link->endTransform->transform.position(), root);
        link->Destroy();
    }
    // Edges choose from last to first, and each takes its landing place out of the list. When two
    // edges compete for one place, this order decides which gets it.
    for (auto top = tops.rbegin(); top != tops.rend(); ++top)
        if (const std::optional<Vector3> bottom = TakeLandingPlace(bottoms, *top)) SetNavMeshLinks(*top, *bottom, root);
}

} // namespace Kvd::Features::Gameplay::LevelGenerator
