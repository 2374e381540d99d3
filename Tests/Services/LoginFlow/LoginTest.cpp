#include "Files/Digest.h"
#include "Files/Folders.h"
#include "LoginFlow/AccountFile.h"
#include "LoginFlow/Authenticator.h"
#include "LoginFlow/BKSAuthServerProtocol.h"
#include "LoginFlow/RestrictionsProcessor.h"
#include "LoginFlow/SocialNetworkCredentialsModel.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"
#include "TestGame/Backend.h"
#include "TestGame/Crashes.h"

namespace Kvd::Test {

namespace {

using namespace LoginFlow;
using Meta::Protocol::BKSAuthServerProtocol;

struct Logins : Backend {
    Logins() {
        Folders::SetCurrent({.data = folder / "data"});
        Answer("auth", 200);
        Answer("attach-login", 200);
    }
    using Backend::Answer;
    void Answer(const String& command, int32_t status) {
        server.Answer("/" + command,
            HttpResponse{
                .status = status, .headers = {{"token", Token}}, .body = command == "auth" ? R"({"sid":"1"})" : ""});
    }

    // What was sent: "auth DeviceId attach-login GooglePlay"
    String Authenticate() {
        const std::unique_ptr<IAuthenticator> authenticator =
            std::make_unique<Authenticator>(protocol, std::make_shared<CredentialsHistory>(preferences, json),
                std::make_shared<DeviceIdCredentialsSource>(preferences), platform, preferences);
        login.emplace(authenticator->Authenticate());
        Wait(*login);
        List<String> sent;
        while (server.RequestCount()) {
            const HttpRequest request = server.TakeRequest();
            sent.Add(request.url.Substring(1) + " " + FindHeader(request.headers, "login-type"));
            EXPECT_FALSE(FindHeader(request.headers, "login-id").IsNullOrEmpty());
        }
        return String::Join(" ", sent);
    }

    const Tests::TempFolder folder;
    std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>(folder / "preferences");
    std::shared_ptr<Crashes> crashes = std::make_shared<Crashes>();
    std::shared_ptr<BKSAuthServerProtocol> protocol = std::make_shared<BKSAuthServerProtocol>(
        std::make_shared<NewTransport::BKSAuthenticator>(server.Url(""), token, std::chrono::seconds(10)), messenger,
        std::make_shared<Meta::Protocol::OnlineServerProtocolTransport>(messenger, std::make_shared<TestClock>(),
            crashes, Meta::Protocol::OnlineTransportSettings{.processException = [](const auto&) {}}),
        preferences, crashes, Meta::Protocol::DeviceInfo{});
    String platformId = "mine";
    std::shared_ptr<PlatformCredentialsSource> platform = std::make_shared<PlatformCredentialsSource>(
        CredentialsType::GooglePlay, [this] { return SignIn(); }, preferences);
    std::optional<Async<AuthData>> login;

private:
    Async<String> SignIn() { co_return platformId; }
};

} // namespace

TEST_F(Logins, TieTheDeviceToThePlayersOwnAccountOnce) {
    platformId = "";
    EXPECT_EQ(Authenticate(), "auth DeviceId");
    EXPECT_EQ(login->Result().playerId, "me");
    platformId = "mine";
    EXPECT_EQ(Authenticate(), "auth DeviceId attach-login GooglePlay");
    EXPECT_EQ(Authenticate(), "auth GooglePlay");
    EXPECT_TRUE(platform->IsLoggedIn());
}

TEST_F(Logins, GoOnWithTheAccountThatIsThereAlready) {
    const Tests::ExpectedLog log{"Failed request attach-login"};
    Answer("attach-login", 422);
    EXPECT_EQ(Authenticate(), "auth DeviceId attach-login GooglePlay auth GooglePlay");
    EXPECT_EQ(crashes->values.Get("AttachCredentialsResultStatusCode"), "422");
    EXPECT_EQ(Authenticate(), "auth GooglePlay");
}

TEST_F(Logins, OutlastLostSettingsAndAFullDisk) {
    platformId = "";
    EXPECT_EQ(Authenticate(), "auth DeviceId");
    const String id = preferences->GetText("DeviceIdCache");
    preferences = std::make_shared<Preferences>(folder / "new preferences");
    EXPECT_EQ(Authenticate(), "auth DeviceId");
    EXPECT_EQ(preferences->GetText("DeviceIdCache"), id);
    Folders::SetCurrent({.data = "/dev/null"});
    EXPECT_EQ(Authenticate(), "auth DeviceId");
    EXPECT_EQ(preferences->GetText("DeviceIdCache"), id);
}

TEST_F(Logins, ChangeToAnAccountThatWasCopiedHere) {
    platformId = "";
    Authenticate();
    EXPECT_FALSE(FollowCopiedSaves(preferences));
    AccountFile copied;
    copied.SetText(AccountFile::DeviceIdKey, "of another device");
    copied.Save();
    EXPECT_TRUE(FollowCopiedSaves(preferences));
    Authenticate();
    EXPECT_EQ(CredentialsHistory(preferences, json).GetLastUsed()->socialId, "of another device");
    EXPECT_FALSE(FollowCopiedSaves(preferences));
}

TEST_F(Logins, FailWithoutTellingSecrets) {
    const Tests::ExpectedLog log{"Not authenticated", "The history of logins can't be read"};
    server.Answer("/auth", [](const HttpRequest& request) {
        return HttpResponse{.status = 401, .body = std::string(FindHeader(request.headers, "login-id").View())};
    });
    Authenticate();
    const String id = preferences->GetText("DeviceIdCache");
    EXPECT_EQ(id.Length(), 36);
    EXPECT_TRUE(ErrorOf(*login).Contains("Not authenticated"));
    EXPECT_FALSE(ErrorOf(*login).Contains(id));
    for (const auto& [key, value] : crashes->values) EXPECT_NE(value, id) << key.View();
    EXPECT_FALSE(preferences->HasKey("CredentialsHistory"));

    Answer("auth", std::vector<Reply>{{200, "{}"}}); // without a token
    Authenticate();
    EXPECT_TRUE(login->IsFaulted());

    preferences->SetText("CredentialsHistory", "damaged");
    Answer("auth", 200);
    EXPECT_EQ(Authenticate(), "auth DeviceId attach-login GooglePlay");
}

TEST_F(Logins, FindOutWhichContentThePlayerGets) {
    preferences->SetText("ABTestingVariantName", "blue");
    Answer("ABTestingResolve", std::vector<Reply>{{200, R"({"resourceMap_ios":"","resourceMap_win":"a",
        "resourceMap_android":"b","localization_binary":"","reference_binary":"c","other":"d"})"},
                                   {200, "{}"}});
    const auto resolved = protocol->ABTestingResolve();
    Wait(resolved);
    EXPECT_EQ(server.TakeRequest().body, R"({"parameters":[{"group":"blue"}]})");
    EXPECT_EQ(resolved.Result().abTesting.Get("other"), "d");
    EXPECT_EQ(resolved.Result().version, Md5::Of("abc"));
    const auto incomplete = protocol->ABTestingResolve();
    Wait(incomplete);
    EXPECT_TRUE(incomplete.IsFaulted());
}

TEST(PlatformCredentials, DoNotWaitForEver) {
    Application application;
    const Tests::TempFolder folder;
    const Completion<String> silent;
    PlatformCredentialsSource source(CredentialsType::GameCenter, [&] { return silent.Task(); },
        std::make_shared<Preferences>(folder / "preferences"));
    const auto asked = source.Get();
    application.paused.value(true);
    application.RunFrame(60);
    application.paused.value(false);
    for (int32_t i = 0; i < 9; i++) application.RunFrame(1);
    EXPECT_FALSE(asked.IsCompleted());
    application.RunFrame(1);
    application.RunFrame(1);
    EXPECT_EQ(asked.Result(), std::nullopt);
}

TEST(Restrictions, AreProcessedInOrder) {
    using namespace LoginFlow::Restrictions;
    List<String> shown;
    const auto show = [&](const char* what) {
        shown.Add(what);
        const Completion<> closed;
        closed.SetResult();
        return closed.Task();
    };
    RestrictionsProcessor processor(
        MakeHandlers({.accountRemoval = [&](const Restriction& restriction) { return show(restriction.id.CString()); },
                         .ban = [&] { return show("ban"); },
                         .maintenance = [&] { return show("maintenance"); }},
            [&] { show("offline").Detach(); }));
    processor.Process({{"7", "gdpr"}, {"", "BAN"}, {"", "unknown"}, {"", "Player-Maintenance"}, {"", "offline-state"}})
        .Result();
    EXPECT_EQ(String::Join(" ", shown), "7 ban maintenance offline");
    EXPECT_FALSE(processor.HasBlockingRestrictions({{"", "forcedabtestingvariant"}, {"", "unknown"}}));
    EXPECT_TRUE(processor.HasBlockingRestrictions({{"", "unknown"}, {"", "offline-state"}}));
}

} // namespace Kvd::Test
