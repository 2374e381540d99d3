#include "Rules/Numbers/MathUtility.h"
#include "Rules/Numbers/PortableHash.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Rules/Numbers/SystemRandomGenerator.h"
#include "Support/ExpectedLog.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

using Features::Arithmetics::Rules::RandomHelper;

// Other programs and saved games go by these very numbers.
TEST(Numbers, ComeOutTheSameEverywhere) {
    const Tests::ExpectedLog log{"Invalid range"};
    EXPECT_EQ(RandomHelper::CombineSeed(12345, 1099313834), 348438787);
    EXPECT_EQ(RandomHelper::CombineSeed(int64_t{12345}, int64_t{678}), 8726197);
    EXPECT_EQ(RandomHelper::CombineSeed(int64_t{1} << 62, 2, -3), 4611686018427369171);

    EXPECT_EQ(RandomHelper::Range(0, 100, 348438787), 17);
    EXPECT_EQ(RandomHelper::Range(0, 100, 0), 93);
    EXPECT_EQ(RandomHelper::Range(-5, 5, -77), 4);
    EXPECT_EQ(RandomHelper::Range(0, int64_t{1} << 40, 9876543210123), 920688127889);
    EXPECT_EQ(RandomHelper::Range(7, 7, 1), 7);
    EXPECT_EQ(RandomHelper::Range(10, 3, 5), 15);

    EXPECT_EQ(PortableHash::CalculateHash("id_sector_1é"), 3186229587068903366);

    for (const auto& [seed, first, second] : {std::tuple(0, 1896895516, 926699317), {-1, 1919727803, 1959787571}}) {
        SystemRandomGenerator random(seed);
        EXPECT_EQ(random.Next(), first);
        EXPECT_EQ(random.Next(), second);
    }
}

TEST(Numbers, StayWithinTheirRanges) {
    SystemRandomGenerator random(1);
    std::set<int32_t> drawn;
    for (int32_t i = 0; i < 1000; i++) {
        drawn.insert(random.NextInRange(-1, 2));
        const Decimal decimal = random.NextInRange(Decimal(1), Decimal(2));
        ASSERT_TRUE(decimal >= 1 && decimal <= 2);
        ASSERT_LT(random.NextFloat(), 1.0f);
        ASSERT_LT(random.Next(3), 3);
    }
    EXPECT_EQ(drawn, (std::set<int32_t>{-1, 0, 1, 2}));
    EXPECT_EQ(random.Next(0), 0);
    EXPECT_THROW(random.Next(-1), ArgumentException);
}

TEST(Numbers, GoOverToAnotherRange) {
    const auto convert = [](int64_t value) { return MathUtility::ConvertRangedValueCeil(value, 10, 50, 100, 300); };
    EXPECT_EQ(convert(30), 200);
    EXPECT_EQ(convert(80), 450);
    EXPECT_EQ(MathUtility::ConvertRangedValueCeil(1, 0, 3, 0, 10), 4);
    EXPECT_EQ(MathUtility::ConvertRangedValueCeil(-1, 0, 3, 0, 10), -3);
    EXPECT_EQ(MathUtility::ConvertRangedValueCeil(5, 3, 3, 1, 9), 1);
    EXPECT_EQ(convert(std::numeric_limits<int64_t>::max()), std::numeric_limits<int32_t>::max());
    EXPECT_THROW(MathUtility::ConvertRangedValueCeil(1, 5, 3, 1, 9), ArgumentException);
}

} // namespace Kvd::Test
