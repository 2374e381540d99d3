#include "TimeMetrics/HeartBeatService.h"

#include "Features/PlayedGame.h"
#include "Records/GameConfig.h"
#include "Support/ExpectedLog.h"

namespace Kvd::Test {

using HeartBeats = PlayedGame;

TEST_F(HeartBeats, FollowAQuietPeriodOrTheForcedOne) {
    const Tests::ExpectedLog log{"already disposed"};
    double seconds = 0;
    const auto tracker =
        std::make_shared<Meta::Protocol::ServerProtocolActivityTracker>(game->transport, [&] { return seconds; });
    meta = std::make_shared<MetaModel>(*rules, tracker, ticks);
    HeartBeatService service(tracker, {meta, &Get<TimeMetricsModel>()}, &rules->configRef);
    const auto beatsAt = [&](double time, bool isBusy = false) {
        seconds = time;
        if (isBusy) meta->UpdateWithServer().Result();
        const int32_t before = meta->version();
        service.Execute();
        return meta->version() != before;
    };
    const double period = rules->configRef.metaHeartBeatPeriodSecs,
                 forced = rules->configRef.metaForcedHeartBeatPeriodSecs;
    service.Initialize();
    EXPECT_FALSE(beatsAt(0));
    EXPECT_TRUE(beatsAt(0, true));
    EXPECT_FALSE(beatsAt(period - 1));
    EXPECT_TRUE(beatsAt(period));
    EXPECT_FALSE(beatsAt(period + forced - 1, true));
    EXPECT_TRUE(beatsAt(period + forced, true));
    service.TearDown();
    service.Start();
    EXPECT_FALSE(beatsAt(10 * forced));
}

} // namespace Kvd::Test
