#include "Navigation/Sonar.h"

#include <gtest/gtest.h>

namespace {

// At the origin, heading along +x at 2 m/s.
Sonar EastboundSonar() { return Sonar({}, {1, 0}, 0.5f, 6, 2); }

float DegreesOf(const Sonar& sonar) {
    const Vector2 direction = sonar.FindDirection().value();
    return std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float>;
}

} // namespace

TEST(Sonar, PassesCirclesOnTheNearerSide) {
    struct Case {
        const char* what;
        Vector2 center, velocity;
        float degrees;
    };
    for (const auto& [what, center, velocity, degrees] : {
             Case{"beside the way", {3, 1.5f}, {}, 0},
             Case{"out of range", {8, 0}, {}, 0},
             Case{"standing a little to the left", {2, 0.01f}, {}, -29.7f},
             Case{"walking ahead just as fast", {2, 0}, {2, 0}, 0},
             Case{"leaving the way", {3, 0}, {0, 1.5f}, 0},
             Case{"overlapping", {0.5f, 0.5f}, {}, -45},
         }) {
        Sonar sonar = EastboundSonar();
        sonar.AddCircle(center, velocity, 0.5f);
        EXPECT_NEAR(DegreesOf(sonar), degrees, 0.5f) << what;
    }

    Sonar crossing = EastboundSonar();
    crossing.AddCircle({3, -2}, {0, 1.3f}, 0.5f);
    EXPECT_GT(std::abs(DegreesOf(crossing)), 10) << "it would walk into the way";
}

TEST(Sonar, JoinsWallsAndSectorsAcrossTheBack) {
    Sonar sonar = EastboundSonar();
    sonar.AddWall({7, -9}, {7, 9});
    EXPECT_EQ(DegreesOf(sonar), 0) << "out of range";
    sonar.AddWall({2, -2}, {2, 3});
    EXPECT_NEAR(DegreesOf(sonar), -45, 0.1f);
    sonar.AddWall({2, -1}, {0, -1});
    EXPECT_NEAR(DegreesOf(sonar), 56.3f, 0.1f);
    sonar.AddSector({-1, 0}, 4.5f);
    EXPECT_FALSE(sonar.FindDirection());
}
