#include "Overlays/Overlays.h"

#include "BuildTag/BuildInfo.h"
#include "Diagnostics/Log.h"
#include "Files/Folders.h"
#include "Input/Input.h"
#include "Overlays/OnScreenLog.h"
#include "Scene/Application.h"
#include "Support/HttpServer.h"
#include "Support/TempFolder.h"
#include "Support/WaitFor.h"
#include "Types/Describe.h"
#include "Ui/Label.h"
#include "Ui/ScrollRect.h"
#include "Ui/Ui.h"

#include <gtest/gtest.h>

#include <thread>

using namespace Kvd::BuildTag;
using namespace Kvd::Diagnostics;

namespace {

struct NoonClock final : ITimeContext {
    DateTime utcTime() const override { return {2026, 3, 5, 12, 0, 7}; }
    void ResetValidTime() override {}
};

class OverlaysTest : public testing::Test {
protected:
    OverlaysTest() {
        Folders::SetCurrent({"", "", "", Folders::FindContent()});
        Logging::SetLogHandler("Console", nullptr);
        SetUnhandledErrorHandler([](const std::exception_ptr& error) { ADD_FAILURE() << ErrorText(error).CString(); });
        input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
        Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
        Roomfall::AddOverlays(buildTags, true);
        RunFrames(2);
    }
    ~OverlaysTest() override { SetUnhandledErrorHandler({}); }

    void RunFrames(int count, double seconds = 0.05) {
        for (int i = 0; i < count; i++) application.RunFrame(seconds);
    }
    template<class T> T& Find(std::string_view path) const {
        return *application.LastingScene().Roots().back()->FindChild(path)->GetComponent<T>();
    }
    String TextOf(std::string_view path) const { return Find<Label>(path).text(); }
    Vector2 At(std::string_view path) const {
        const auto corners = Find<RectTransform>(path).WorldCorners();
        const Vector3 point = (corners[0] + corners[2]) / 2;
        return {point.x, point.y};
    }
    void Drag(Vector2 from, Vector2 to) {
        input.TouchDown(1, from);
        RunFrames(1);
        input.TouchMove(1, to);
        RunFrames(1);
        input.TouchUp(1);
        RunFrames(1);
    }
    void Click(std::string_view path) { Drag(At(path), At(path)); }

    Tests::TempFolder folder;
    std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>(folder / "preferences");
    std::shared_ptr<BuildTagModel> buildTags = std::make_shared<BuildTagModel>(preferences);
    Input input;
    Application application;
    Disposable listening =
        application.Frames(Phase::Input).Subscribe([this] { input.Update(application.GetTime().unscaledDelta); });
    Ui ui;
};

class OnScreenLogTest : public OverlaysTest {
protected:
    const std::vector<std::unique_ptr<SceneObject>>& Lines() const {
        return Find<RectTransform>("Monitors/Log/Window/Viewport/Lines").Object().Children();
    }
    OnScreenLog& log = Find<OnScreenLog>("Monitors/Log");
};

} // namespace

TEST_F(OnScreenLogTest, OpensAndCloses) {
    std::vector<bool> told;
    const Disposable listening = log.OnVisibilityChanged.Subscribe([&](bool isVisible) { told.push_back(isVisible); });
    log.Visible(false);
    Click("Monitors/OpenLog");
    EXPECT_TRUE(log.Visible());
    log.Visible(true);
    EXPECT_FALSE(log.openButton->IsActive());
    Click("Monitors/Log/Window/Close");
    EXPECT_FALSE(log.Visible());
    EXPECT_TRUE(log.openButton->IsActive());
    EXPECT_EQ(told, (std::vector{true, false}));
}

TEST_F(OnScreenLogTest, ShowsWhatWasLoggedBeforeItCameUp) {
    Roomfall::AddOverlays(buildTags, false);
    LOG_AS(AppLogger, Warn, "Early");
    RunFrames(1);
    application.LastingScene().Roots().back()->FindChild("Monitors")->activeSelf(true);
    RunFrames(1);
    ASSERT_EQ(Lines().size(), 1);
    EXPECT_TRUE(Lines()[0]->GetComponent<Label>()->text().Contains("Early"));
}

TEST_F(OnScreenLogTest, EachLevelHasItsColor) {
    const std::pair<LogLevel, Color> cases[] = {{LogLevel::NotSet, {1, 1, 1}}, {LogLevel::Debug, {1, 1, 1}},
        {LogLevel::Info, {0, 1, 1}}, {LogLevel::Warn, {1, 0.4f, 0}}, {LogLevel::Error, {1, 0, 0}},
        {LogLevel::Nothing, log.criticalColor}};
    for (const auto& [level, color] : cases) Logging::Log({.level = level, .message = "<b>a</b>"});
    RunFrames(1);
    ASSERT_EQ(Lines().size(), std::size(cases));
    for (size_t i = 0; i < std::size(cases); i++) {
        const auto& label = *Lines()[i]->GetComponent<Label>();
        EXPECT_EQ(label.color(), cases[i].second) << i;
        EXPECT_EQ(label.text(), "<b>a</b>");
        EXPECT_FALSE(label.isRich());
    }
}

TEST_F(OnScreenLogTest, KeepsTheNewestLinesOfAllThreads) {
    log.maxMessageCount = 40;
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; i++)
        threads.emplace_back([] {
            for (int j = 0; j < 10; j++) LOG_AS(AppLogger, Warn, "Early");
        });
    for (std::thread& thread : threads) thread.join();
    RunFrames(1);
    EXPECT_EQ(Lines().size(), 40);
    for (int i = 0; i < 3; i++) LOG_AS(AppLogger, Warn, "Late {0}", i);
    RunFrames(1);
    ASSERT_EQ(Lines().size(), 40);
    EXPECT_EQ(Lines()[36]->GetComponent<Label>()->text(), "Early");
    EXPECT_EQ(Lines()[37]->GetComponent<Label>()->text(), "Late 0");
    EXPECT_EQ(Lines()[39]->GetComponent<Label>()->text(), "Late 2");
}

TEST_F(OnScreenLogTest, StaysAtTheNewestLineUntilItIsDragged) {
    const auto& scroll = Find<ScrollRect>("Monitors/Log");
    const auto add = [&] {
        for (int i = 0; i < 30; i++) LOG_AS(AppLogger, Warn, "Wave");
        RunFrames(2);
    };
    log.Open();
    add();
    EXPECT_NEAR(scroll.normalizedPosition().y, 0, 0.001f);
    const Vector2 middle = At("Monitors/Log/Window");
    Drag(middle, middle - Vector2{0, 60});
    EXPECT_FALSE(log.autoScroll->isOn());
    add();
    EXPECT_GT(scroll.normalizedPosition().y, 0.1f);
    Click("Monitors/Log/Window/AutoScroll");
    EXPECT_TRUE(log.autoScroll->isOn());
    EXPECT_NEAR(scroll.normalizedPosition().y, 0, 0.001f);
}

TEST_F(OverlaysTest, FrameRateTurnsRedWhenItIsLow) {
    application.sceneLoaded.OnNext(nullptr);
    RunFrames(1, 1 / 60.0);
    const auto& line = Find<Label>("Monitors/FrameRate/Text");
    EXPECT_TRUE(line.text().StartsWith("FPS:60(avg:60 min:60) mem:")) << line.text().CString();
    EXPECT_EQ(line.color(), (Color{0, 1, 0}));
    RunFrames(40, 1 / 19.6);
    EXPECT_TRUE(line.text().StartsWith("FPS:20(avg:20 min:20)")) << line.text().CString();
    EXPECT_EQ(line.color(), (Color{1, 0, 0})) << "19.6 is shown as 20";
}

TEST_F(OverlaysTest, BuildTagsAreShownAsThePreferencesSay) {
    const String& own = Kvd::EngineBuildSystem::BuildInfo::buildTag();
    EXPECT_EQ(TextOf("BuildTags"), own);
    const Tests::HttpServer server;
    const auto request = buildTags->SetupEnv(server.Url("/stage"), std::make_shared<NoonClock>());
    Tests::WaitFor(request);
    RunFrames(1);
    EXPECT_EQ(TextOf("BuildTags"), "stage\n" + own + "\nc:NO_TAG\nb:NO_TAG\n     5/Mar/26 12:00:07");

    buildTags->SetBuildTagViewTextMode(BuildTagViewTextMode::ServerBuildTag);
    RunFrames(1);
    EXPECT_EQ(TextOf("BuildTags"), "     s:NO_TAG");
    buildTags->SetActivity(false);
    RunFrames(1);
    EXPECT_EQ(TextOf("BuildTags"), "");

    const BuildTagModel next(std::make_shared<Preferences>(folder / "preferences"));
    EXPECT_FALSE(next.isActive());
    EXPECT_EQ(next.mode(), BuildTagViewTextMode::ServerBuildTag);
}
