#include "Types/Quaternion.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(Vector3 actual, Vector3 expected) {
    EXPECT_LT(Distance(actual, expected), 1e-3f * (1 + Length(expected)))
        << actual.x << " " << actual.y << " " << actual.z << " is not " << expected.x << " " << expected.y << " "
        << expected.z;
}

} // namespace

TEST(Quaternion, TurnsForwardTowardsRightAndUpTowardsForward) {
    ExpectNear(Quaternion::Euler({0, 90, 0}) * Vector3{0, 0, 1}, {1, 0, 0});
    ExpectNear(Quaternion::Euler({90, 0, 0}) * Vector3{0, 1, 0}, {0, 0, 1});
    ExpectNear(Quaternion::Euler({0, 0, 90}) * Vector3{1, 0, 0}, {0, 1, 0});
    ExpectNear(Quaternion::Euler({90, 90, 0}) * Vector3{0, 0, 1}, {0, -1, 0});
}

TEST(Quaternion, GivesItsAnglesBack) {
    auto difference = [](float a, float b) { return std::remainder(a - b, 360.0f); };
    for (float x : {0.0f, 45.0f, 80.0f, 300.0f})
        for (float y : {0.0f, 100.0f, 179.0f, 350.0f})
            for (float z : {0.0f, 30.0f, 200.0f}) {
                const Vector3 angles = Quaternion::Euler({x, y, z}).EulerAngles();
                ExpectNear({difference(angles.x, x), difference(angles.y, y), difference(angles.z, z)}, {});
                EXPECT_TRUE(
                    std::min({angles.x, angles.y, angles.z}) >= 0 && std::max({angles.x, angles.y, angles.z}) < 360);
            }
    const Quaternion down = Quaternion::Euler({90, 40, 0});
    ExpectNear(Quaternion::Euler(down.EulerAngles()) * Vector3{1, 2, 3}, down * Vector3{1, 2, 3});
}

TEST(Quaternion, LooksAlongADirection) {
    for (const Vector3 direction :
        {Vector3{1, 2, 3}, {0, 1, 0}, {0, -5, 0}, {-1, 0, 0}, {0, 0, -2}, {0.3f, -2, -0.1f}}) {
        const Quaternion look = Quaternion::LookRotation(direction);
        ExpectNear(look * Vector3{0, 0, 1}, Normalize(direction));
        ExpectNear(look.Inverse() * (look * Vector3{1, 2, 3}), {1, 2, 3});
    }
    EXPECT_EQ(Quaternion::LookRotation({}), Quaternion());
}
