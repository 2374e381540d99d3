#include "Mathematics/BezierUtil.h"
#include "Mathematics/Easing.h"
#include "Mathematics/LevelCalculator.h"
#include "Mathematics/Math2D.h"
#include "Mathematics/MathUtil.h"
#include "Mathematics/RandomHelper.h"

#include <gtest/gtest.h>

TEST(MathUtil, WrapsAngles) {
    const std::array<float, 3> cases[] = {{180, -180, 180}, {-180, 180, -180}, {360, 0, 0}, {190, -170, -170},
        {540, -180, 180}, {-540, 180, -180}, {-190, 170, 170}, {90, 90, 90}};
    for (const auto& [angle, wrapped, converted] : cases) {
        EXPECT_EQ(MathUtil::WrapDegrees(angle), wrapped) << angle;
        EXPECT_EQ(MathUtil::ConvertTo_180to180({angle, 0, 0}).x, converted) << angle;
    }
    EXPECT_TRUE(std::isnan(MathUtil::ConvertTo_180to180({0, 0, INFINITY}).z));
}

TEST(MathUtil, KnowsDirections) {
    EXPECT_FLOAT_EQ(MathUtil::Heading(Vector3(1, 5, 0)), 90);
    EXPECT_FLOAT_EQ(MathUtil::Heading(Vector3(0, 0, -1)), 180);
    EXPECT_EQ(MathUtil::Heading(Vector3(0, 1, 0)), 0);
    EXPECT_NEAR(MathUtil::Heading(Quaternion::Euler({0, 200, 0})), -160, 1e-3);
    EXPECT_NEAR(Distance(MathUtil::HeadingToVector3(90), Vector3(1, 0, 0)), 0, 1e-6);
    EXPECT_FLOAT_EQ(MathUtil::Pitch({0, 1, 0}), 90);
    EXPECT_NEAR(MathUtil::Angle({0, 0, 1}, {1, 0, 0}, {0, 1, 0}), 90, 1e-3);
    EXPECT_NEAR(MathUtil::Angle({1, 0, 0}, {0, 0, 1}, {0, 1, 0}), -90, 1e-3);
    EXPECT_GT(MathUtil::Angle({0, 0, 0, -0.5f}), 180);
    const Vector3 forward = {0, 0, 1};
    EXPECT_NEAR(std::abs(MathUtil::Roll(forward, Quaternion::AngleAxis(30, forward) * Vector3{0, 1, 0})), 30, 1e-3);
    EXPECT_TRUE(MathUtil::IsValid({0, INFINITY, -INFINITY, 0}));
    EXPECT_FALSE(MathUtil::IsValid({0, 0, NAN, 1}));
}

TEST(MathUtil, MovesOnSmoothly) {
    EXPECT_EQ(MathUtil::SmoothTo(0, 10, 5, 0.2f), 10);
    EXPECT_EQ(MathUtil::SmoothTo(0, 0.001f, 0.5f, 1), 0.001f);
    EXPECT_FLOAT_EQ(MathUtil::SmoothTo(10, 0, 5, 0.1f), 4.9998f);
    EXPECT_FLOAT_EQ(MathUtil::SmoothTo(Vector3(0, 10, 0), Vector3(), 5, 0.1f).y, 4.9998f);
    const float turned = MathUtil::SmoothToDegrees(170, -170, 5, 0.1f);
    EXPECT_FLOAT_EQ(turned, 180.1f);
    EXPECT_EQ(MathUtil::SmoothToDegrees(170, -170, 10, 0.1f), -170);
}

TEST(MathUtil, Scales) {
    EXPECT_EQ(MathUtil::ClampScale(7, 3, 3, 1, 2), 2);
    EXPECT_EQ(MathUtil::ClampScale(15, 20, 10, 0, 1), 0.5f);
    EXPECT_EQ(MathUtil::ClampScaleInt(0, 0, 1, 3, 5), 3);
    EXPECT_EQ(MathUtil::ClampScaleInt(0.5f, 0, 1, 3, 5), 4);
    EXPECT_EQ(MathUtil::ClampScaleInt(1, 0, 1, 3, 5), 5);
    EXPECT_EQ(MathUtil::GetProgressPercentage(5, 3), 1);
    EXPECT_EQ(MathUtil::GetProgressPercentage(3, 0), 0);
    EXPECT_EQ(MathUtil::IncWrap(4, 5, 1), 1);
    EXPECT_EQ(MathUtil::DecWrap(1, 5, 1), 4);
    EXPECT_EQ(MathUtil::RandomChoice(std::array{0.0f, 0.0f, 0.0f}), 0);
    EXPECT_EQ(MathUtil::RandomChoice(std::array{0.0f, 1e-30f}), 1);
}

TEST(MathUtil, KnowsWhatLiesWhere) {
    const Rect left{0, 0, 1, 1}, right{1, 0, 1, 1};
    EXPECT_TRUE(MathUtil::Overlap(left, right));
    EXPECT_FALSE(MathUtil::Overlap(right, left));
    EXPECT_TRUE(MathUtil::IsInScrollView({0, 50, 10, 10}, {0, 0, 20, 20}, {0, 0, 20, 20}, {0, 45}));
    EXPECT_FALSE(MathUtil::IsInScrollView({0, 50, 10, 10}, {0, 0, 20, 20}, {0, 0, 20, 20}, {0, 0}));
    const Vector3 start(0, 0, 0), end(2, 0, 0);
    EXPECT_EQ(MathUtil::ClosestPointOnLineSegment({1, 5, 0}, start, end), Vector3(1, 0, 0));
    EXPECT_EQ(MathUtil::ClosestPointOnLineSegment({9, 5, 0}, start, end), end);
    EXPECT_EQ(MathUtil::ClosestPointOnLineSegment({9, 5, 0}, start, start), start);
    EXPECT_EQ(MathUtil::Distance2d(Vector3(0, 9, 0), Vector3(3, 0, 4)), 5);
    EXPECT_EQ(BezierUtil::Cubic(start, start, end, end, 0.5f), Vector3(1, 0, 0));
}

TEST(MathUtil, WritesVectors) {
    EXPECT_EQ(MathUtil::ToString(Vector3(1, 2.5f, -0.5f)), "(1, 2.5, -0.5)");
    EXPECT_EQ(MathUtil::ToString(Quaternion()), "(0, 0, 0, 1)");
    EXPECT_EQ(MathUtil::ToString(VectorXZ(1, 0.5f)), "(1.0, 0.5)");
    EXPECT_EQ(MathUtil::ToString({1, 2, 3}, {1, 1, 1}), "(center:1, 2, 3 extents:1, 1, 1)");
    EXPECT_EQ(MathUtil::ToString({1, 2, 3}, {1, 1, 1}, true), "(min:0, 1, 2 max:2, 3, 4)");
}

TEST(MathUtil, Eases) {
    for (const float howLinear : {0.0f, 0.5f, 1.0f}) {
        EXPECT_EQ(MathUtil::EaseBetween(0.5f, howLinear), 0.5f);
        EXPECT_EQ(MathUtil::EaseFrom(1, howLinear), 1);
        EXPECT_EQ(MathUtil::EaseTo(1, howLinear), 1);
        for (float t = 0; t < 1; t += 0.01f) // without a jump
            EXPECT_NEAR(
                MathUtil::EaseBetween(t + 0.01f, howLinear), MathUtil::EaseBetween(t, howLinear) + 0.01f, 0.0101f);
    }
    EXPECT_LT(MathUtil::EaseFrom(0.5f), 0.5f);
    EXPECT_GT(MathUtil::EaseTo(0.5f), 0.5f);

    MathUtil::InterpFloat value;
    value.InterpTo(10, 2);
    value.Update(1);
    EXPECT_EQ(value.Get(), 5);
    value.Update(5);
    EXPECT_TRUE(value.IsDone());
    value.InterpTo(3, 0);
    EXPECT_EQ(value.Get(), 3);
}

TEST(Math2D, FindsWhereLinesMeet) {
    using namespace Kvd::Utils;
    float t = 0, tau = 0;
    EXPECT_EQ(Math2D::SegmentTest({0, 0}, {2, 2}, {0, 2}, {2, 0}, t, tau), 1);
    EXPECT_EQ(t, 0.5f);
    EXPECT_EQ(tau, 0.5f);
    EXPECT_EQ(Math2D::SegmentTest({0, 0}, {1, 1}, {0, 4}, {4, 0}, t, tau), 0);
    EXPECT_EQ(Math2D::SegmentTest({0, 0}, {1, 1}, {0, 1}, {1, 2}, t, tau), -1);
    const List<Vector2> square{{0, 0}, {2, 0}, {2, 2}, {0, 2}, {0, 0}};
    EXPECT_TRUE(Math2D::PolygonTest(square, {-1, 1}, {3, 1}));
    EXPECT_FALSE(Math2D::PolygonTest(square, {-2, 1}, {-1, 1}));
    EXPECT_FALSE(Math2D::PolygonTest({{0, 0}}, {-1, 1}, {3, 1}));
    EXPECT_THROW((Matrix2x2{{1, 1}, {1, 1}}.inverse()), Exception);
}

TEST(LevelCalculator, CountsReachedValues) {
    const std::array<int64_t, 3> values{100, 300, 600};
    const std::pair<int64_t, LevelCalculator::Level> cases[] = {
        {0, {0, 0}}, {50, {0, 0.5f}}, {100, {1, 0}}, {200, {1, 0.5f}}, {600, {3, 0}}, {900, {3, 0}}};
    for (const auto& [value, level] : cases) EXPECT_EQ(LevelCalculator::Calculate(values, value), level) << value;
    EXPECT_THROW(LevelCalculator::Calculate({}, 1), ArgumentException);
    EXPECT_THROW(LevelCalculator::Calculate(values, -1), ArgumentException);
}

TEST(RandomHelper, DrawsPointsAround) {
    RandomHelper random;
    for (int i = 0; i < 100; i++) {
        EXPECT_NEAR(Length(random.GetOnUnitCircle(3)), 3, 1e-4);
        EXPECT_EQ(random.GetInsideUnitCircle(3).y, 0);
        const Vector3 point = random.GetOnSphereSector({0, 1, 0}, {0, 0, 1}, 2, -30, 30, 0, 0);
        EXPECT_NEAR(Length(point), 2, 1e-4);
        EXPECT_LE(std::abs(MathUtil::Heading(point)), 30.001f);
    }
}
