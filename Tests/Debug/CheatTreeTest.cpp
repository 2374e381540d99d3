#include "Cheats/CheatBuilder.h"
#include "Cheats/CheatTreeViewModel.h"
#include "Cheats/CheatsScope.h"
#include "Settings/LocalClientPrefs.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace {

using namespace Kvd::Cheats;
using namespace Kvd::Cheats::Mvvm;

struct ChangingProvider final : ICheatItemProvider {
    Observable<CheatItems> items() const override { return latest; }

    BehaviorSubject<CheatItems> latest;
};

struct CheatTreeTest : testing::Test {
    // Each text is a path and a name: "A.B/give".
    void Provide(std::initializer_list<String> places) {
        CheatItems items;
        for (const String& place : places)
            CheatBuilder::Configure(place.Split("/")[1], place.Split("/")[0]).AddTo(items, [] {});
        provider->latest.OnNext(items);
    }
    std::shared_ptr<CheatViewTree> OpenTree() {
        scope = CheatsScopeBuilder::Build(provider, preferences);
        return scope->viewTree();
    }
    CheatEditorServices Services() const {
        return {std::make_shared<CheatTypeConverter>(nullptr), std::make_shared<CheatPrefs>(preferences)};
    }
    std::shared_ptr<CheatTreeViewModel> OpenMenu(std::shared_ptr<CheatViewTree> tree) const {
        return std::make_shared<CheatTreeViewModel>(
            tree, Services(), std::make_shared<Kvd::Ibo::LocalClientPrefs>(preferences, "player"));
    }
    static String Listed(const CheatTreeViewModel& menu) {
        List<String> names;
        for (const auto& node : menu.listNodes) names.Add(node->name);
        return String::Join(" ", names);
    }

    const Tests::TempFolder folder;
    const std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>(folder.Path() + "/preferences");
    const std::shared_ptr<ChangingProvider> provider = std::make_shared<ChangingProvider>();
    std::shared_ptr<CheatsScope> scope;
};

} // namespace

TEST_F(CheatTreeTest, TheMenuListsFoldersCommandsAndBookmarksThatLast) {
    const Tests::ExpectedLog log{"cheats.bookmarkedIds is damaged"};
    Provide({"A.B/one", "C/two", "A/three", "root/four"});
    auto menu = OpenMenu(OpenTree());
    EXPECT_EQ(scope->viewTree()->rootNodeId(), 1975906672);
    EXPECT_EQ(Listed(*menu), "A C four");
    menu->listNodes[0]->Navigate();
    EXPECT_EQ(Listed(*menu), "B three");
    EXPECT_EQ(menu->currentPathNode.value()->fullPath, "root.A");
    menu->ToggleDisplayAsList();
    EXPECT_EQ(Listed(*menu), "one three two four");
    menu->listNodes[0]->Bookmark();
    menu->ToggleBookmarked();
    EXPECT_EQ(Listed(*menu), "one");

    EXPECT_EQ(Listed(*OpenMenu(OpenTree())), "A");
    for (const char* damaged : {"not Base64!", "/////w==", "BQAAAA==", ""}) {
        preferences->SetText("cheats.bookmarkedIds", damaged);
        EXPECT_EQ(Listed(*OpenMenu(OpenTree())), "") << damaged;
    }
}

TEST_F(CheatTreeTest, AFolderThatVanishesGivesWayToTheNearestOne) {
    Provide({"A.B/one", "A/two"});
    const auto tree = OpenTree();
    const auto menu = OpenMenu(tree);
    tree->NavigateTo(CheatViewTree::HashPath("root.A.B"));
    Provide({"A/two"});
    EXPECT_EQ(Listed(*menu), "two");
    EXPECT_EQ(Listed(*OpenMenu(tree)), "two");
    EXPECT_THROW(tree->NavigateTo(5), ArgumentException);
}

TEST_F(CheatTreeTest, TwoItemsInOnePlaceAreAnError) {
    Provide({"A/one", "A/one"});
    EXPECT_THROW(OpenTree()->TraverseDepthFirst(), InvalidOperationException);
}

TEST_F(CheatTreeTest, ACommandRunsOnlyWithValidValuesAndRemembersThem) {
    const Tests::ExpectedLog log{"parameters are not valid"};
    String given;
    const auto command = CheatBuilder::Configure("give", "P")
                             .AddParam<int32_t>("count", 1)
                             .AddParam<int32_t>("level", 5, {1, 2})
                             .AddParam<bool>("twice")
                             .BuildCommand([&](int32_t count, int32_t level, bool twice) {
        given = ToText(count) + " " + ToText(level) + " " + ToText(twice);
    });
    const CheatCommandViewModel shown(command, Services());
    const auto count = std::static_pointer_cast<InputFieldCheatParamViewModel>(shown.parameters()[0]);
    count->inputValue.value("7");
    for (const char* nonsense : {"-", "", "99999999999", "1.5"}) {
        count->inputValue.value(nonsense);
        shown.Execute();
        EXPECT_FALSE(shown.isValid() || !given.IsNullOrEmpty()) << nonsense;
    }
    std::static_pointer_cast<BoolCheatParamViewModel>(shown.parameters()[2])->Toggle();

    CheatCommandViewModel(command, Services()).Execute();
    EXPECT_EQ(given, "7 1 True"); // a default that is no option gives way to the first
    EXPECT_THROW(command->Execute({}), ArgumentException);
}
