/*
 * Tests the reward window twice over: by its view model alone, and through the real view with its
 * labels and a click. The fixture writes a small set of records, turns them into a game and opens
 * a scope on it. Show then reports items as already given, so the rules don't take part, and the
 * task it returns ends when the window is closed.
 */
#include "Files/Folders.h"
#include "Records/GameConfig.h"
#include "Records/Rewards.h"
#include "Rules/MetaFeature.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Instantiate.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/DialogViews/RootView.h"
#include "Support/TestTexts.h"
#include "TestGame/Crashes.h"
#include "TestGame/TestGame.h"
#include "Ui/Button.h"
#include "Ui/Label.h"
#include "UiSupport/UiTest.h"

namespace Kvd::Features::GenericReward::Presentation {
namespace {

struct GenericRewardTest : UiTest {
    GenericRewardTest() {
        colors.rewardTitleColor = &records.Add<ColorRef>("gold_title");
        // Only gold has a rarity, and with it a title color of its own. The config supplies the
        // defaults for the rest.
        gold.rarity = &colors;
        auto& config = records.Add<GenericRewardConfigRef>("rewards");
        config.defaultBackgroundColor = &records.Add<ColorRef>("background");
        config.defaultTitleColor = &records.Add<ColorRef>("title");
        records.config.genericRewardConfigRef = &config;
        // Moves the records out, so all of them must be added before this line. The game can't be
        // made earlier, which is why it is optional.
        game.emplace(std::make_shared<IReference>(std::move(records.records), ""));

        MetaScopeEntry::RegisterAll(container.Scope("meta"));
        MetaModelScopeConfigurator::Configure(container.Scope("meta"));
        const auto opened = container.OpenScope("meta");
        opened->SetContext<MetaModel>(std::make_shared<MetaModel>(game->rules, nullptr, Subject<>()));
        opened->SetContext<Ibo::UI::Root::IRootViewModel>(root).ExternallyOwned();
        scope = opened;
    }

    Async<RewardWindowClosedResult> Show(EntityCounts items) {
        InventoryGiveInfo info;
        info.appliedItems = std::move(items);
        InventoryGiveReport report;
        report.Add(std::move(info));
        return (*scope->Resolve<ShowGenericReward>())("LID_REWARDS", report);
    }
    // Needs an open dialog, and is null if the first one is of another class.
    std::shared_ptr<GenericRewardViewModel> Window() const {
        return std::dynamic_pointer_cast<GenericRewardViewModel>(root->dialogs().at(0)->dialog);
    }

    Kvd::Test::TestRecords records;
    CurrencyRarityRef& colors = records.Add<CurrencyRarityRef>("colors");
    CurrencyRef& plain = records.Add<CurrencyRef>("plain");
    CurrencyRef& gold = records.Add<CurrencyRef>("gold");
    std::optional<Kvd::Test::TestGame> game;
    std::shared_ptr<Ibo::UI::Root::RootViewModel> root = std::make_shared<Ibo::UI::Root::RootViewModel>(
        Jub::DI::Keyed<int32_t, "DialogCloseTimeout">{1000}, std::make_shared<Kvd::Test::Crashes>());
    Jub::DI::Container container;
    std::shared_ptr<Jub::DI::IScope> scope;
};

TEST_F(GenericRewardTest, ShowsWhatWasGivenUntilItIsClaimed) {
    // The third item is a rarity, which isn't an inventory item and so is left out: three go in,
    // two are shown.
    const auto showing = Show({{&plain, 5}, {&gold, 2}, {&colors, 1}});
    const auto window = Window();
    ASSERT_EQ(window->rewards.Count(), 2) << "what can't be owned can't be shown";
    EXPECT_EQ(window->rewards[1]->count(), 2);
    EXPECT_EQ(window->rewards[1]->item->inventoryRef(), Ref<InventoryRef>(&gold));
    // Gold stands second, yet its color wins over the default, as plain has none to offer. The
    // background stays with the default.
    EXPECT_EQ(window->titleColor->id.id, "gold_title");
    EXPECT_EQ(window->backgroundColor->id.id, "background");
    window->OnClaimButton();
    window->Close();
    // There is no view in this test, so its report of being closed is given by hand. The frame
    // lets the waiting task finish.
    window->SetClosed();
    application.RunFrame(0.1);
    EXPECT_EQ(showing.Result(), RewardWindowClosedResult::ClaimedByUser);
}

TEST_F(GenericRewardTest, APressOnTheButtonClosesIt) {
    const String content = Folders::FindContent();
    // Points the folders to the real content before the template of the view is asked for.
    Folders::SetCurrent({content, content, content, content});
    Mvvm::BindingContext context;
    context.Register<ILocalization>(std::make_shared<Tests::TestTexts>(
        Map<String, String>{{"LID_REWARDS", "Rewards"}, {"LID_STORE_BOX_NEXT", "Go on"}}));
    SceneObject& view = Instantiate(application.GetTemplates().Get("Views/Root"), &screen);
    // The binding is refreshed each frame for as long as this is held, so it has to outlive the
    // click and the closing.
    const Disposable shown = Mvvm::UpdateEveryFrame(Mvvm::BindView(view, root, context));
    const auto showing = Show({{&gold, 3}});
    const auto texts = [&] {
        for (int i = 0; i < 8; i++) RunFrame(); // until it has come or gone
        // Empty labels are left out, so the result holds just the texts that a player could read,
        // and is empty once the window has gone.
        List<String> all;
        for (const Label* label : view.GetComponentsInChildren<Label>())
            if (!label->text().IsNullOrEmpty()) all.Add(label->text());
        return String::Join(", ", all);
    };
    EXPECT_EQ(texts(), "Rewards, 3, Go on"); // gold has no name
    const auto corners =
        view.GetComponentsInChildren<Button>().back()->Object().GetComponent<RectTransform>()->WorldCorners();
    // The middle between two opposite corners: (10, 20) and (110, 60) give (60, 40).
    Click({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
    EXPECT_EQ(texts(), "");
    // Nobody calls SetClosed here: the view reports it, and the result is the same as without a
    // view.
    EXPECT_EQ(showing.Result(), RewardWindowClosedResult::ClaimedByUser);
}

TEST_F(GenericRewardTest, HasNoWindowWithoutAReward) {
    // Two gold were taken away, not given. With nothing to show, the task is done at once, without
    // a frame, and ends as if the player had claimed.
    EXPECT_EQ(Show({{&gold, -2}}).Result(), RewardWindowClosedResult::ClaimedByUser);
    EXPECT_EQ(root->GetDialogsCount(), 0);
}

} // namespace
} // namespace Kvd::Features::GenericReward::Presentation
