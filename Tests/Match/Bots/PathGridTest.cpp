#include "Bots/Flying/PathGrid.h"

#include "Physics/Collider.h"
#include "Scene/Application.h"
#include "Utils/Scene/LayerConsts.h"

#include <gtest/gtest.h>

using Gameplay::PathGrid;

TEST(PathGridTest, NoWayLeadsOverTheWalls) {
    Application application;
    const auto addBox = [&](Vector3 center, Vector3 size) {
        SceneObject& box = application.ActiveScene().Add("box");
        box.layer(Common::LayerConsts::MoveShootColliderLayer);
        box.transform.position(center);
        box.AddComponent<Collider>().size(size);
    };
    addBox({0, -0.5f, 0}, {20, 1, 20}); // reaches farther than the room
    // A place without walls has air, too.
    EXPECT_TRUE(PathGrid({}).GetNode({0, 2.5f, 0}));
    for (const float side : {-5.0f, 5.0f}) {
        addBox({side, 3, 0}, {0.5f, 6, 10});
        addBox({0, 3, side}, {10, 6, 0.5f});
    }
    PathGrid grid({});
    EXPECT_TRUE(grid.GetNode({4, 5.5f, 4}));
    for (const float height : {0.5f, 5.5f, 6.5f}) EXPECT_FALSE(grid.GetNode({7, height, 0})) << height;
}
