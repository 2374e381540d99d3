#include "MatchCheats/DamageInfoViewModel.h"
#include "MatchCheats/GameplayCheatsDialog.h"
#include "Support/TempFolder.h"
#include "Text/Format.h"

#include <gtest/gtest.h>

namespace {

using namespace Gameplay::Cheats::GameplayCheatsDialog;

String Labels(const GameplayCheatsDialog::Items& items) {
    List<String> labels;
    for (const auto& item : items) labels.Add(item->label);
    return String::Join(" ", labels);
}

struct CheatMenuTest : testing::Test {
    CheatMenuTest() { dialog.isShown = true; }

    void Open(const String& path) { dialog.menuTree.SetCurrentFolder(dialog.menuTree.GetFolder(path)); }

    Tests::TempFolder folder;
    GameplayCheatsDialog dialog{std::make_shared<DockPrefs>(folder.Path()), {"Performance", "CheatConfig"}};
    bool godMode = false;
    int32_t frameRate = 30;
};

} // namespace

TEST_F(CheatMenuTest, FoldersStandInTheOrderOfTheirPriority) {
    dialog.AddStringItem("text", "Line", "Other/<b>Deep</b>");
    dialog.AddField("CheatConfig", "_godMode", godMode);
    dialog.AddField("CheatConfig", "frameRate", frameRate, {.folder = "Performance"});
    EXPECT_EQ(Labels(dialog.content()), "Performance CheatConfig Other");
    Open("CheatConfig");
    EXPECT_EQ(Labels(dialog.content()), "godMode");
    Open("Other");
    EXPECT_EQ(Labels(dialog.content()), "<b>Deep</b>");
}

TEST_F(CheatMenuTest, FindOpensThePageOfAnEntryAndRemovingTheLastOneClosesItsFolder) {
    std::vector<std::shared_ptr<MethodItem>> items;
    for (int32_t i = 0; i < 21; i++) items.push_back(dialog.AddMethodItem(Format("Bot{0}", i), "A/B", [] {}));
    dialog.Find();
    dialog.popup()->fieldValue = "bot20";
    dialog.popup()->buttons.Last()->Press();
    EXPECT_FALSE(dialog.popup());
    EXPECT_EQ(Labels(dialog.content()), "Bot20");
    EXPECT_TRUE(dialog.canPageLeft());
    EXPECT_FALSE(dialog.canPageRight());

    for (const auto& item : items) dialog.menuTree.RemoveItem(*item);
    EXPECT_EQ(dialog.menuTitle(), "Main");
    EXPECT_EQ(Labels(dialog.content()), "");
}

TEST_F(CheatMenuTest, ANumberIsRoundedByItsSliderAndKeptByATextThatIsNoNumber) {
    int32_t changes = 0;
    dialog.AddField("Config", "frameRate", frameRate, {.max = 8, .onChanged = [&] { changes++; }});
    auto& item = static_cast<NumberItem&>(*dialog.menuTree.GetFolder("Config").childs[0]);
    item.sliderPosition(2.5f / 8);
    EXPECT_EQ(frameRate, 2);
    for (const char* typed : {"-", "1", "14", "144"}) {
        item.text(typed);
        EXPECT_EQ(item.text(), typed);
        EXPECT_EQ(frameRate, 2);
    }
    item.EndTyping();
    EXPECT_EQ(frameRate, 144);
    item.text("-");
    item.EndTyping();
    EXPECT_EQ(item.text(), "144");
    EXPECT_EQ(changes, 2);
}

TEST_F(CheatMenuTest, DockedEntriesFillBothColumnsAndAreRemembered) {
    for (const char* label : {"a", "b", "c/d", "e"})
        dialog.AddMethodItem(label, "Folder", [] {})->isDocked(label != std::string_view("e"));

    GameplayCheatsDialog next{std::make_shared<DockPrefs>(folder.Path()), {}};
    for (const char* label : {"a", "b", "c/d", "e"}) next.AddMethodItem(label, "Folder", [] {});
    next.RefreshDockedPart();
    EXPECT_EQ(Labels(next.dockedContentRight()), "a c/d");
    EXPECT_EQ(Labels(next.dockedContentLeft()), "b");
    Open("Folder");
    EXPECT_EQ(Labels(dialog.content()), "e");
    dialog.ClearDocked();
    EXPECT_EQ(Labels(dialog.content()), "a b c/d e");
}

TEST_F(CheatMenuTest, AFailingButtonExplainsItself) {
    dialog.AddMethodItem("Spawn", "Room", [] { throw InvalidOperationException("No floor."); })->Open();
    ASSERT_TRUE(dialog.popup());
    EXPECT_EQ(dialog.popup()->msg, "No floor.");
}

TEST(DamageInfoTest, ListsASourceOnceInSixSecondsAndAtMostFive) {
    using Tools::DebugOverlay::DamageInfoViewModel;
    DamageInfoViewModel info;
    const auto log = std::make_shared<DamageInfoViewModel::Log>();
    const auto hit = [&](const String& source, float time) {
        log->events.Add({.source = EntityRefId(source), .time = time});
        return info.damageEvents(log, time);
    };
    hit("fire", 0);
    EXPECT_EQ(hit("fire", 2).back().time, 0);
    const auto later = hit("fire", 7);
    ASSERT_EQ(later.size(), 1u);
    EXPECT_EQ(later[0].time, 7);
    for (const char* source : {"a", "b", "c", "d"}) hit(source, 8);
    EXPECT_EQ(hit("e", 8).front().source, EntityRefId("a"));
    EXPECT_TRUE(info.damageEvents(nullptr, 8).empty());
}
