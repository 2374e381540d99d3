#include "Current/EnemyKillInfo.h"

#include "Records/Bots.h"
#include "Records/Damage.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(EnemyKillInfo, HasAText) {
    BotAssemblyRef bot;
    bot.id = EntityRefId("crawler");
    DamageTagRef fire, blast;
    fire.id = EntityRefId("fire");
    blast.id = EntityRefId("blast");
    EnemyKillInfo kill{.botAssemblyRef = &bot, .headshot = true, .timeMs = 5};
    EXPECT_EQ(ToText(kill), "EnemyKillInfo: bot: crawler, shield: , weapon: , damageTagRefs: [], skill: False, "
                            "headshot: True, timeMs: 5");
    kill.damageTagRefs = {&fire, &blast};
    EXPECT_TRUE(ToText(kill).Contains("[fire, blast]"));
}

} // namespace Kvd::Test
