#include "Bots/Flying/PathAgent.h"

#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace {

struct PathAgentTest : testing::Test {
    static constexpr float FrameTime = 1 / 60.0f;

    Application application;
    SceneObject& body = application.ActiveScene().Add("body");
    Gameplay::AI::NodePathfinder::PathAgent& agent = body.AddComponent<Gameplay::AI::NodePathfinder::PathAgent>();

    // Flies until it arrives, at most 5 s, and returns the longest distance within a frame. Nothing gets past the wall.
    float Fly(float wall) {
        float longest = 0;
        for (int32_t frame = 0; frame < 300 && !agent.IsTargetReached(); frame++) {
            Vector3 next = agent.UpdateAgent(FrameTime).first;
            next.z = std::min(next.z, wall);
            longest = std::max(longest, Distance(next, body.transform.position()));
            body.transform.position(next);
        }
        return longest;
    }
};

} // namespace

TEST_F(PathAgentTest, FliesToTheLastPointWithoutAJumpOrAsNearAsItCan) {
    agent.maxSpeed = 3;
    for (const float wall : {6.0f, 3.5f}) {
        body.transform.position({});
        agent.OverridePath({}, {0, 0, 4});
        agent.IsStopped(false);
        EXPECT_LT(Fly(wall), 0.11f);
        EXPECT_TRUE(agent.IsTargetReached());
        EXPECT_FLOAT_EQ(body.transform.position().z, std::min(wall, 4.0f));
    }
}
