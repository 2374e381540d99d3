#include "MetaCheats/MetaCheats.h"

#include "App/GameTest.h"
#include "Cheats/CheatCommandViewModel.h"
#include "DailyBonus/DailyBonusModel.h"
#include "Environments/RuntimeGamePropertiesSelector.h"
#include "Files/Files.h"
#include "MetaCheats/MetaCheatsViewModel.h"
#include "Partners/PartnerSettings.h"
#include "Records/GameConfig.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Screens/Settings/PublisherPages.h"
#include "SecretPage/SecretPageViewModel.h"
#include "Shell/Common/SecretPageLauncherViewModel.h"
#include "Startup/StartOption.h"

namespace {

using Kvd::Cheats::CheatCommand;
using Kvd::Cheats::CheatViewTree;
using Kvd::Fyr::Meta::MetaCheats;

struct MetaCheatsTest : GameTest {
    ~MetaCheatsTest() override { StartOption::ReadAll({}); }

    void StartWithCheats() {
        StartOption::ReadAll(std::array{"--cheats"});
        Start();
    }
    std::shared_ptr<CheatViewTree> Tree() { return game->GetMetaScope()->Resolve<MetaCheats>()->viewTree(); }
    std::shared_ptr<const CheatCommand> Find(const String& fullPath) {
        return std::static_pointer_cast<const CheatCommand>(Tree()->GetContent(CheatViewTree::HashPath(fullPath)));
    }
    // A cheat may restart the meta game.
    void Settle() {
        for (int32_t i = 0; i < 3 || (i < 60 && !game->GetMetaScope()); i++) RunFrame();
        ASSERT_TRUE(game->GetMetaScope());
        ASSERT_FALSE(game->HasFailed());
    }
    void PressBackQuote() {
        input.KeyDown(Key::BackQuote);
        for (int32_t i = 0; i < 3; i++) RunFrame();
        input.KeyUp(Key::BackQuote);
        RunFrame();
    }
};

} // namespace

TEST_F(MetaCheatsTest, TheKeyOpensTheMenuOnlyWithTheSwitch) {
    Start();
    PressBackQuote();
    EXPECT_FALSE(Root().cheats().value());
    EXPECT_FALSE(game->GetMetaScope()->TryResolve<MetaCheats>());

    StartWithCheats();
    const auto window = std::dynamic_pointer_cast<Ibo::UI::Meta::MetaCheatsViewModel>(Root().cheats().value());
    ASSERT_TRUE(window);
    PressBackQuote();
    EXPECT_TRUE(window->tree.value());
    PressBackQuote();
    EXPECT_FALSE(window->tree.value());
}

// The state checker compares client and server after every command.
TEST_F(MetaCheatsTest, EveryCheatTakesItsDefaultsAndNonsense) {
    StartWithCheats();
    std::vector<String> paths;
    for (const int32_t id : Tree()->TraverseDepthFirst())
        if (Tree()->HasContent(id)) paths.push_back(Tree()->GetFullPath(id));
    ASSERT_GT(paths.size(), 15);
    for (const String& path : paths)
        for (const char* typed : {(const char*)nullptr, "-2147483648", "2147483647"}) {
            SCOPED_TRACE((path + " " + (typed ? typed : "")).View());
            const auto meta = game->GetMetaScope();
            const Kvd::Cheats::Mvvm::CheatCommandViewModel command(
                Find(path), {std::make_shared<Kvd::Cheats::Mvvm::CheatTypeConverter>(meta->Resolve<IReference>()),
                                std::make_shared<Kvd::Cheats::CheatPrefs>(meta->Resolve<Preferences>())});
            if (typed && (command.parameters().IsEmpty() || path.Contains("DLC"))) continue;
            if (typed) command.parameters().Last()->SetRawValue(typed);
            command.userInfo();
            command.Execute();
            Settle();
        }
    Start(); // the save can be read
    EXPECT_FALSE(game->HasFailed());
}

TEST_F(MetaCheatsTest, TheServerKnowsOfSkippedTimeBeforeTheNextCommand) {
    StartWithCheats();
    Find("root.Time.skip-hours")->Execute(std::array{Any(int32_t{48})});
    Settle();
    game->GetMetaScope()->Resolve<MetaModel>()->Get<DailyBonusModel>().ClaimAllDays();
    Settle();
    EXPECT_FALSE(game->GetMetaScope()->Resolve<MetaModel>()->isBroken());
}

TEST_F(MetaCheatsTest, EveryOfferedItemCanBeGivenAndIsSaved) {
    StartWithCheats();
    const auto give = Find("root.Player.give-item");
    const Any& first = give->parameters[0].defaultValue;
    const auto quantity = [&, id = first.Get<Ref<InventoryRef>>()->id] {
        const auto meta = game->GetMetaScope();
        return meta->Resolve<PlayRules>()->Get<CurrencyRules>().GetQuantity(
            meta->Resolve<IReference>()->Get<CurrencyRef>(id));
    };
    const int64_t before = quantity();
    give->Execute(std::array{first, Any(int64_t{3})});
    EXPECT_EQ(quantity(), before + 3);
    for (const Any& item : give->parameters[0].options) give->Execute(std::array{item, Any(int64_t{1})});
    Settle();
    EXPECT_EQ(Root().hints().Count(), 0); // no refusal
    const int64_t after = quantity();
    Start();
    EXPECT_EQ(quantity(), after);
}

TEST_F(MetaCheatsTest, TheDownloadedBundlesAreListed) {
    StartWithCheats();
    Files::Write(*game->GetMetaScope()->Resolve<String>("dlcPersistentBundles") + "/lobby.bundle", "");
    EXPECT_TRUE(Find("root.DLC.downloaded bundles")->GetUserInfo({}).Contains("lobby.bundle"));
}

TEST_F(MetaCheatsTest, TheHiddenPageOpensAfterItsTapsAndMasksSecrets) {
    Start();
    const auto settings = game->GetMetaScope()->Resolve<PartnerSettings>();
    settings->OlvaSecretKey = settings->AppsFlyerDevKey = settings->didomiApiKey = "hush";
    const auto corners = game->GetMetaScope()->Resolve<SecretPageLauncherViewModel>();
    using Taps = SecretPageLauncherViewModel;
    for (const auto tap : {&Taps::RightDown, &Taps::RightDown, &Taps::LeftDown, &Taps::RightDown, &Taps::RightDown,
             &Taps::LeftDown, &Taps::LeftUp, &Taps::RightUp, &Taps::LeftUp}) {
        (*corners.*tap)();
        EXPECT_FALSE(Shown().Contains("SecretPage"));
    }
    corners->LeftDown();
    RunFrame();
    const auto page = std::dynamic_pointer_cast<Ibo::UI::Meta::SecretPageViewModel>(Root().dialogs().back()->dialog);
    ASSERT_TRUE(page);
    EXPECT_TRUE(page->textSecret.Contains("<b>CLIENT SECRET KEY:</b> ****\n"));
    EXPECT_TRUE(page->textSecret.Contains("<b>CREATION TIME:</b> 03/02/2026 12:00:00\n"));
    EXPECT_FALSE(page->textSecret.Contains("hush"));
}

TEST_F(MetaCheatsTest, TapsOnTheCornersOfTheLegalNoticeOpenTheHiddenPage) {
    Start();
    const auto meta = game->GetMetaScope();
    const auto notice = std::make_shared<Kvd::Settings::Presentation::LegalInfoPopupViewModel>(
        (*meta->Resolve<Ref<GameConfigRef>>())->legalInfoConfig, meta->Resolve<SecretPageLauncherViewModel>());
    Root().ShowDialog(notice, true).Detach();
    for (int32_t i = 0; i < 60; i++) RunFrame();
    for (const char* corner : {"RightDown", "RightDown", "LeftDown", "LeftUp", "RightUp", "LeftUp", "LeftDown"}) {
        EXPECT_FALSE(Shown().Contains("SecretPage"));
        ClickOn(corner);
    }
    EXPECT_TRUE(Shown().Contains("SecretPage"));
}

TEST_F(MetaCheatsTest, TheEnvironmentPickerContinuesWithTheLastChoice) {
    using Selector = Ibo::RuntimeGamePropertiesSelectorViewModel;
    const std::vector<Ibo::NamedRuntimeGameProperties> list{
        {"One", {.baseUrl = "", .dlcResourceMap = "one"}}, {"Two", {.baseUrl = "", .dlcResourceMap = "two"}}};
    Selector first(list, {});
    for (int32_t i = 0; i < 200; i++) application.RunFrame(1);
    EXPECT_FALSE(first.closeRequested());
    first.environments[1]->Choose();

    Selector second(list, {});
    for (int32_t i = 0; i < 80; i++) application.RunFrame(1);
    EXPECT_FALSE(second.closeRequested());
    for (int32_t i = 0; i < 20; i++) application.RunFrame(1);
    EXPECT_TRUE(second.closeRequested());
    EXPECT_EQ(second.chosen.dlcResourceMap, "two");
}
