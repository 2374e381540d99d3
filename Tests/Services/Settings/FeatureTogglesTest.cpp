#include "Settings/FeatureToggles.h"

#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(FeatureToggles, LastBetweenRunsAndYieldToTheQualityPreset) {
    const Tests::TempFolder folder;
    bool isAllowed = true;
    const auto load = [&] {
        return FeatureToggles(std::make_shared<Preferences>(folder / "preferences"), [&] { return isAllowed; });
    };
    EXPECT_TRUE(load().useBatching());
    load().useBatching(false);
    EXPECT_FALSE(load().useBatching());
    EXPECT_TRUE(load().use3DBackground());
    isAllowed = false;
    EXPECT_FALSE(load().use3DBackground());
}

} // namespace Kvd::Test
