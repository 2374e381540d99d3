#include "Server/NewTransport/MetaMaintenanceService.h"

#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

using namespace Features::Maintenance::Runtime;

TEST(MetaMaintenanceServices, LookNowAndThen) {
    Application application;
    std::vector<Completion<EnvironmentState>> asked;
    bool isInMatch = false;
    List<String> shown;
    const auto service = std::make_shared<MetaMaintenanceService>([&] { return asked.emplace_back().Task(); }, 60,
        [&] { return isInMatch; }, std::vector<MetaMaintenanceService::Monitor>{[](const EnvironmentState& state) {
        MetaMaintenanceService::CheckPlatform(state, "linux");
    }},
        [&](const std::exception_ptr& error) { shown.Add(ErrorText(error)); });
    const auto pass = [&](int32_t seconds) {
        for (int32_t i = 0; i < seconds; i++) {
            application.RunFrame(1);
            service->Execute();
        }
    };
    const auto answer = [&](const char* platform) {
        EnvironmentState state;
        state.platforms.Add({.platform = platform, .maintenance = true, .message = "Back soon"});
        asked.back().SetResult(std::move(state));
    };
    pass(100);
    EXPECT_EQ(asked.size(), 1u); // and no second one before it is answered
    answer("android");
    EXPECT_TRUE(shown.IsEmpty());
    pass(1);
    EXPECT_EQ(asked.size(), 2u);
    answer("linux");
    EXPECT_TRUE(String::Join(" ", shown).Contains("Back soon"));
    isInMatch = true;
    pass(100);
    EXPECT_EQ(asked.size(), 2u);
    isInMatch = false;
    pass(1);
    EXPECT_EQ(asked.size(), 3u);
    service->Dispose();
    answer("linux");
    EXPECT_EQ(shown.Count(), 1);
}

} // namespace Kvd::Test
