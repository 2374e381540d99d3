#include "Ui/CanvasGroup.h"
#include "Ui/Label.h"
#include "Ui/ScrollRect.h"
#include "UiExt/EngineObjectExtensions.h"
#include "UiExt/RollListAnimator.h"
#include "UiExt/SafeAreaFitter.h"
#include "UiExt/SpokenText.h"
#include "UiSupport/ViewTest.h"

namespace Kvd::Mvvm {

struct WidgetFlag {
    bool isShown = false;
};
DESCRIBED(WidgetFlag)
DESCRIBE(WidgetFlag, PROPERTIES(isShown))

namespace {

using WidgetsTest = ViewTest;

TEST_F(WidgetsTest, TheSafeAreaFollowsANotch) {
    const SceneObject& view =
        Show(R"({ "place": "fill", "components": [ { "@type": "SafeAreaFitter", "_mode": "Anchors",
        "_left": "SafeArea", "_right": "UnsafeArea", "_top": "SafeArea", "_bottom": "SafeArea" } ] })");
    const auto pixels = [&] {
        RunFrame();
        RunFrame();
        return Rect::Around(view.GetComponent<RectTransform>()->WorldCorners());
    };
    EXPECT_NEAR(pixels().width, 1000, 0.1);
    input.screen = {1000, 500, 160, {80, 0, 840, 500}};
    EXPECT_NEAR(pixels().x, 80, 0.1);
    EXPECT_NEAR(pixels().XMax(), 1000, 0.1);
}

TEST_F(WidgetsTest, ADragEndsWithItsPreview) {
    const SceneObject& view = Show(R"({ "place": "fill", "children": [
        { "components": [ { "@type": "OnScreenTouchDelta", "touchButton": "turn" } ] },
        { "name": "Held", "size": 400, "components": [ "Image", { "@type": "OnScreenTouchDelta", "touchButton": "turn" } ] } ] })");
    RunFrame();
    Press({500, 250});
    Move({600, 250});
    EXPECT_TRUE(input.controls.IsPressed("turn"));
    view.FindChild("Held")->activeSelf(false);
    EXPECT_FALSE(input.controls.IsPressed("turn"));
}

TEST_F(WidgetsTest, APopupMovesIntoItsCanvas) {
    const SceneObject& view = Show(R"({ "size": 100, "at": [470, 0], "components": [
        { "@type": "NudgeIntoScreen", "target": "", "stickyMargins": [10, 10] } ] })");
    RunFrame();
    RunFrame();
    EXPECT_EQ(view.GetComponent<RectTransform>()->anchoredPosition(), Vector2(440, 0));
}

TEST_F(WidgetsTest, ContentThatFitsHasNoScrollbarAndDoesNotStretch) {
    const SceneObject& view = Show(R"({ "size": [200, 200], "components": [
        { "@type": "ScrollRect", "content": "Content", "verticalScrollbar": "Bar", "hidesUnusedScrollbars": true },
        "ScrollRectRestrictIfFits" ],
        "children": [ { "name": "Content", "size": [200, 100] }, { "name": "Bar", "size": 8, "components": [ "Scrollbar" ] } ] })");
    const ScrollRect& scroll = *view.GetComponent<ScrollRect>();
    RunFrame();
    EXPECT_FALSE(scroll.verticalScrollbar->IsActive());
    EXPECT_EQ(scroll.movementType, MovementType::Clamped);
    scroll.content->sizeDelta({200, 500});
    RunFrame();
    EXPECT_TRUE(scroll.verticalScrollbar->IsActive());
    EXPECT_EQ(scroll.movementType, MovementType::Elastic);
}

TEST_F(WidgetsTest, TheLastActiveChildHasNoSeparator) {
    const SceneObject& view = Show(R"({ "children": [
        { "name": "First", "components": [ { "@type": "ActivateObjectIfNotLastChild", "target": "First/Line" } ],
          "children": [ { "name": "Line" } ] },
        { "name": "Second" } ] })");
    const SceneObject& line = *view.Children()[0]->Children()[0];
    RunFrame();
    EXPECT_TRUE(line.activeSelf());
    view.Children()[1]->activeSelf(false);
    RunFrame();
    EXPECT_FALSE(line.activeSelf());
}

TEST_F(WidgetsTest, HelpersReachEveryDescendantAndSkipWhatIsGone) {
    using namespace Utils::EngineObjectExtensions;
    SceneObject &parent = screen.AddChild("Parent"), &leaf = parent.AddChild("Child").AddChild("Leaf");
    SetActiveAllChild(&parent, false);
    EXPECT_FALSE(leaf.activeSelf());
    const List<Handle<SceneObject>> objects{Handle<SceneObject>(), Handle(&leaf)};
    EXPECT_EQ(TryFindFirstNotNull(objects), &leaf);
    SafeForEach(objects, [](SceneObject& object) { object.activeSelf(true); });
    EXPECT_TRUE(leaf.activeSelf());
}

TEST_F(WidgetsTest, ARollStopsOnItsFinalItem) {
    const SceneObject& view =
        Show(R"({ "components": [ { "@type": "RollListAnimator", "_itemsContainer": "" } ], "children": [
        { "name": "A", "components": [ "Animator", { "@type": "RollListItemAnimator", "_itemAnimator": "A" } ] },
        { "name": "B", "components": [ "Animator", { "@type": "RollListItemAnimator", "_itemAnimator": "B", "isFinalItem": true } ] },
        { "name": "C", "components": [ "Animator", { "@type": "RollListItemAnimator", "_itemAnimator": "C" } ] } ] })");
    auto& roll = *view.GetComponent<Kvd::UiExt::RollListAnimator>();
    int32_t finishes = 0;
    const Disposable listening = roll._finishedCallback.Subscribe([&] { finishes++; });
    roll.StartAnimation();
    using Item = Kvd::UiExt::RollListItemAnimator;
    const auto items = view.GetComponentsInChildren<Item>();
    items[0]->isActiveItem = false; // just when it is lit
    for (int i = 0; i < 25; i++) RunFrame();
    EXPECT_EQ(finishes, 0);
    for (int i = 0; i < 30; i++) RunFrame();
    EXPECT_EQ(finishes, 1);
    EXPECT_EQ(items[0]->state, Item::States::Default);
    EXPECT_EQ(items[1]->state, Item::States::Finished);
}

TEST_F(WidgetsTest, SpeechIsCompletedBeforeItGoesOn) {
    const SceneObject& view = Show(R"({ "place": "fill", "children": [
        { "name": "Veil", "place": "fill", "blocks": true, "color": "white", "components": [
            { "@type": "Button", "clicked": { "calls": [ { "target": "Speech", "action": "GoOn" } ] } }, "ClickByKeys" ] },
        { "name": "Speech", "size": 400, "text": "Yes?", "components": [ "TypeTextAnimation", "SpokenText" ] } ] })");
    const SceneObject& spoken = *view.FindChild("Speech");
    const auto& typed = *spoken.GetComponent<Kvd::UiExt::TypeTextAnimation>();
    int32_t times = 0;
    const Disposable listening = spoken.GetComponent<Kvd::UiExt::SpokenText>()->wentOn.Subscribe([&] { times++; });
    const auto tap = [&](Key key) {
        input.KeyDown(key);
        RunFrame();
        input.KeyUp(key);
        RunFrame();
    };
    const std::pair<const char*, std::function<void()>> steps[] = {{"Space", [&] { tap(Key::Space); }},
        {"A click", [&] { Click({5, 5}); }}, {"Enter after a click", [&] { tap(Key::Return); }}};
    for (const auto& [text, goOn] : steps) {
        const int32_t before = times;
        spoken.GetComponent<Label>()->text(text);
        RunFrame();
        EXPECT_LT(typed.progress(), 1) << text;
        goOn();
        EXPECT_EQ(typed.progress(), 1) << text;
        EXPECT_EQ(times, before) << text;
        goOn();
        EXPECT_EQ(times, before + 1) << text;
    }
    SceneObject& window = AddRect(screen, {1000, 500}).Object();
    window.AddComponent<Canvas>();
    window.AddComponent<Image>();
    ui.events.selected(nullptr);
    RunFrame();
    tap(Key::Space);
    EXPECT_EQ(times, 3);
}

TEST_F(WidgetsTest, AFlagSwitchesACanvasGroup) {
    const SceneObject& view = Show(R"({ "components": [ "CanvasGroup", { "@type": "UIBindings", "bindings": [
        { "@type": "CanvasGroupSwitchBinding", "target": "", "path": "isShown", "switches": { "blocksPointer": false } } ] } ] })");
    const BindingHandle bound = BindView(view, std::make_shared<WidgetFlag>(), context);
    EXPECT_EQ(view.GetComponent<CanvasGroup>()->alpha(), 0);
    EXPECT_TRUE(view.GetComponent<CanvasGroup>()->blocksPointer);
}

} // namespace

} // namespace Kvd::Mvvm
