#include "App/CampaignTest.h"
#include "Files/Files.h"
#include "FormerSaves/RichSave.h"
#include "Regions/RegionsRules.h"
#include "Saves/Cryptographer.h"
#include "Server/OfflineServer/OfflinePlayerIdStorage.h"

namespace {

struct FormerSaves : CampaignTest, testing::WithParamInterface<String> {
    void SetUp() override {}

    void StartFrom(const Kvd::Test::Node& save) {
        CreateGame();
        const auto preferences = game->GetRootScope().Resolve<Preferences>();
        const String path = OfflinePlayerIdStorage::SavePath(OfflinePlayerIdStorage(preferences).GetPlayerId());
        Files::Write(path, Cryptographer::OfInstallation()->Encrypt(save.ToJson()));
        StartCreatedGame();
        CloseAll();
    }
    // Takes all rewards, and closes the season's introduction, which the back key leaves open.
    void CloseAll() {
        for (int i = 0; i < 5 && !Shown().EndsWith("TopBarWindowViewModel"); i++) {
            ClosePopups();
            if (FindButton("Close")) ClickOn("Close");
        }
    }
};

std::vector<String> FormerVersions() {
    const List<String>& versions = Kvd::Test::FormerVersions();
    return {versions.begin(), versions.end()};
}

} // namespace

TEST_P(FormerSaves, LeadToTheMapARunAndTheNextDay) {
    StartFrom(Kvd::Test::RichSave(GetParam(), *reference, {.now = now, .wonRegions = 3}).root);
    EXPECT_EQ(Rules<RegionsRules>().GetCompletedCampaignRegionsCount(), 3);
    ClickOn("ShowCampaigns");
    ASSERT_TRUE(Shows("CampaignsScreen"));
    WinRun();
    CloseResult();
    Start(1);
    CloseAll();
    EXPECT_EQ(Rules<RegionsRules>().GetCompletedCampaignRegionsCount(), 4);
}

INSTANTIATE_TEST_SUITE_P(Versions, FormerSaves, testing::ValuesIn(FormerVersions()),
    [](const auto& info) { return std::string(info.param.Replace(".", "_").View()); });
