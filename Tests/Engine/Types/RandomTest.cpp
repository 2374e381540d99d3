#include "Types/Random.h"

#include <gtest/gtest.h>

TEST(Random, StaysWithinItsEnds) {
    std::array<int, 3> counts{};
    for (int i = 0; i < 3000; i++) {
        counts.at(Random::Range(-1, 2) + 1)++;
        EXPECT_GE(Random::Range(2.0f, 3.0f), 2);
        EXPECT_LE(Random::Range(2.0f, 3.0f), 3);
        EXPECT_LE(Length(Random::InsideUnitCircle()), 1.0001f);
        EXPECT_NEAR(Length(Random::OnUnitSphere()), 1, 1e-4f);
    }
    for (const int count : counts) EXPECT_GT(count, 700);
    EXPECT_EQ(Random::Range(5, 5), 5);
    EXPECT_LT(Random::Range(INT32_MIN, INT32_MAX), INT32_MAX);
}
