#include "Partners/GeoIpInfo.h"
#include "Partners/TcfService.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace {

using Kvd::Features::TcfManagement::Services::DidomiTcfService;

// A consent platform whose notice the player closes without a decision.
struct ConsentPlatform final : IPartnerSdk {
    OLVA::Node Invoke(const String&, const String& method, const OLVA::NodeList&, OLVA::SdkCallback callback) override {
        if (method == "addEventListener") listener = std::move(callback);
        if (method == "showNotice") notices++;
        if (method == "getUserStatus" && isReady) return OLVA::Record("getRegulation", "gdpr");
        return method == "isConsentRequired";
    }

    OLVA::SdkCallback listener;
    int32_t notices = 0;
    bool isReady = false;
};

} // namespace

TEST(ConsentTest, TheNoticeIsOfferedUntilItWasClosedAndNeverTwiceAtATime) {
    Application application;
    const Tests::TempFolder folder;
    const auto platform = std::make_shared<ConsentPlatform>();
    const auto consent = std::make_shared<DidomiTcfService>(
        platform, std::make_shared<Preferences>(folder / "preferences"), std::make_shared<PartnerSettings>());
    const auto raise = [&](const char* event) {
        platform->listener(event, {});
        application.RunFrame(0.1);
    };
    consent->Init(false, TimeSpan::Second);
    const Async<> start = consent->ShowStartupAgreement({});
    for (int32_t i = 0; i < 12; i++) application.RunFrame(0.1);
    EXPECT_TRUE(start.IsCompleted()) << "the game does not wait for a platform that is never ready";
    EXPECT_EQ(platform->notices, 0);

    platform->isReady = true;
    raise("ready");
    EXPECT_EQ(consent->state(), TcfState::ConsentNotAccepted);
    ASSERT_TRUE(consent->CanShowStartupAgreement());
    consent->ShowAgreement();
    EXPECT_FALSE(consent->CanShowStartupAgreement()) << "it is open";
    raise("hideNotice");
    EXPECT_FALSE(consent->CanShowStartupAgreement()) << "it was closed";
    EXPECT_EQ(platform->notices, 1);
}

TEST(GeoIpTest, PatternsIncludeAndExclude) {
    const struct {
        List<String> patterns;
        const char* value;
        bool matches;
    } cases[] = {{{"*"}, "de", true}, {{"*", "_RU"}, "ru", false}, {{"*", "_RU"}, "de", true}, {{"_US"}, "de", false},
        {{" de "}, "DE", true}, {{}, "de", false}};
    for (const auto& [patterns, value, matches] : cases)
        EXPECT_EQ(GeoIp::PatternResolver::IsMatchCondition(value, patterns), matches)
            << String::Join(" ", patterns).View() << " " << value;
}
