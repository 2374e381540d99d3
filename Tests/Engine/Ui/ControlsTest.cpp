#include "Scene/Instantiate.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Dropdown.h"
#include "Ui/InputField.h"
#include "Ui/ScrollRect.h"
#include "UiSupport/UiTest.h"

namespace {

struct ControlsTest : UiTest {
    // In the middle of the screen, 200 by 40.
    template<class T> T& AddControl() {
        SceneObject& object = AddRect(screen, {200, 40}).Object();
        object.AddComponent<Image>();
        return object.AddComponent<T>();
    }
    template<class T> Disposable Record(const Observable<T>& event, std::vector<T>& values) {
        return event.Subscribe([&values](const T& value) { values.push_back(value); });
    }
    void PressKeys(std::initializer_list<Key> keys) {
        for (const Key key : keys) input.KeyDown(key);
        RunFrame();
        for (const Key key : keys) input.KeyUp(key);
        RunFrame();
    }
};

constexpr Vector2 Middle = {500, 250};

} // namespace

TEST_F(ControlsTest, ButtonsClickOnlyWhileTheyCanBeUsed) {
    auto& button = AddControl<Button>();
    int clicks = 0;
    const auto counting = button.clicked.Subscribe([&] { clicks++; });
    RunFrame();
    Click(Middle);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(ui.events.selected(), &button.Object());
    PressKeys({Key::Return});
    EXPECT_EQ(clicks, 1) << "a click has selected it";
    ui.events.selected(&button.Object());
    PressKeys({Key::Return});
    EXPECT_EQ(clicks, 2);
    input.MouseMove(Middle);
    input.KeyDown(Key::MouseRight);
    RunFrame();
    input.KeyUp(Key::MouseRight);
    RunFrame();
    EXPECT_EQ(clicks, 2);

    button.interactable(false);
    Click(Middle);
    button.interactable(true);
    auto& group = screen.AddComponent<CanvasGroup>();
    group.interactable(false);
    Click(Middle);
    for (int i = 0; i < 2; i++) RunFrame();
    EXPECT_EQ(button.Object().GetComponent<Graphic>()->Tint(), button.colors.disabledColor);
    group.interactable(true);
    Press(Middle);
    group.interactable(false);
    Release();
    EXPECT_EQ(clicks, 2);
}

TEST_F(ControlsTest, ControlsShowTheirState) {
    auto& button = AddControl<Button>();
    const Graphic& graphic = *button.Object().GetComponent<Graphic>();
    button.colors = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {0, 0, 0}, 0};
    button.ShowState();
    RunFrame();
    EXPECT_EQ(graphic.Tint(), button.colors.normalColor);
    input.MouseMove(Middle);
    RunFrame();
    EXPECT_EQ(graphic.Tint(), button.colors.highlightedColor);
    Press(Middle);
    EXPECT_EQ(graphic.Tint(), button.colors.pressedColor);
    Release();
    EXPECT_EQ(graphic.Tint(), button.colors.selectedColor);
    button.Object().activeSelf(false);
    button.Object().activeSelf(true);
    EXPECT_EQ(graphic.Tint(), button.colors.normalColor);
}

TEST_F(ControlsTest, TogglesSwitch) {
    auto& toggle = AddControl<Toggle>();
    auto& mark = AddRect(toggle.Object(), {20, 20}).Object().AddComponent<Graphic>();
    toggle.graphic = &mark;
    std::vector<bool> values;
    const auto recording = Record(toggle.valueChanged, values);
    toggle.isOn(true);
    toggle.isOn(true);
    RunFrame();
    EXPECT_EQ(mark.Tint().a, 1);
    Click(Middle);
    for (int i = 0; i < 2; i++) RunFrame();
    EXPECT_EQ(mark.Tint().a, 0);
    EXPECT_EQ(values, (std::vector{true, false}));
}

TEST_F(ControlsTest, SlidersFollowTheFinger) {
    auto& slider = AddControl<Slider>();
    slider.handle = &AddRect(slider.Object(), {20, 0});
    slider.fill = &AddRect(slider.Object(), {});
    std::vector<float> values;
    const auto recording = Record(slider.valueChanged, values);
    slider.maxValue(10);
    slider.value(20);
    slider.value(10);
    slider.maxValue(8);
    EXPECT_EQ(slider.value(), 8) << "silently";
    RunFrame();
    Press(Middle);
    Move({550, 900});
    input.TouchMove(1, {0, 0});
    Release(); // in the same frame
    EXPECT_EQ(values, (std::vector<float>{10, 4, 6, 0}));
    slider.value(2);
    EXPECT_EQ(slider.fill->anchorMax().x, 0.25f);
    EXPECT_EQ(slider.handle->WorldCorners()[0].x, 440);

    slider.origin = RectEdge::Right;
    slider.value(6);
    EXPECT_EQ(slider.fill->anchorMin().x, 0.25f);
    int32_t clicks = 0;
    const Disposable counting = screen.AddComponent<Button>().clicked.Subscribe([&] { clicks++; });
    Click({401, 250});
    EXPECT_NEAR(slider.value(), 7.96f, 0.001f);
    EXPECT_EQ(clicks, 0) << "of the button around it";
    slider.minValue(9);
    EXPECT_EQ(slider.value(), 9) << "limits that cross do no harm";
    slider.value(NAN);
    EXPECT_EQ(slider.value(), 9);
    slider.minValue(NAN);
    slider.maxValue(INFINITY);
    slider.value(0);
    EXPECT_EQ(slider.value(), 9);
}

TEST_F(ControlsTest, ScrollRectsMoveTheirContent) {
    auto& scroll = AddControl<ScrollRect>();
    scroll.horizontal = false;
    RectTransform& content = AddRect(scroll.Object(), {200, 240});
    content.pivot({0.5f, 1});
    content.SetInsetAndSizeFromParentEdge(RectEdge::Top, 0, 240);
    scroll.content = &content;
    SceneObject& track = AddRect(screen, {10, 100}, {300, 0}).Object();
    track.AddComponent<Image>();
    auto& bar = track.AddComponent<Scrollbar>();
    bar.origin = RectEdge::Bottom;
    bar.handle = &AddRect(track, {});
    scroll.verticalScrollbar = &bar;
    scroll.enabled(false);
    scroll.enabled(true);
    std::vector<Vector2> values;
    const auto recording = Record(scroll.valueChanged, values);
    RunFrame();
    EXPECT_EQ(scroll.normalizedPosition().y, 1);
    EXPECT_EQ(bar.value(), 1);
    EXPECT_NEAR(bar.size(), 40 / 240.0f, 1e-6f);

    // It follows the finger, less so beyond its end, and returns from there.
    values.clear();
    Press(Middle);
    Move({500, 260});
    Move({530, 310});
    EXPECT_EQ(content.anchoredPosition(), (Vector2{0, 50}));
    Move({500, 200});
    EXPECT_LT(content.anchoredPosition().y, -1);
    EXPECT_GT(content.anchoredPosition().y, -40);
    EXPECT_EQ(values.size(), 2u);
    scroll.StopMovement();
    Release();
    for (int i = 0; i < 20; i++) RunFrame();
    EXPECT_NEAR(content.anchoredPosition().y, 0, 0.01f);
    const size_t told = values.size();
    RunFrame();
    EXPECT_EQ(values.size(), told) << "nothing moves";

    // It goes on after a swift move, but not beyond its end.
    scroll.movementType = MovementType::Clamped;
    Press(Middle);
    Move({500, 261});
    Move({500, 281});
    Release();
    RunFrame();
    EXPECT_GT(content.anchoredPosition().y, 30);
    for (int i = 0; i < 50; i++) RunFrame();
    EXPECT_LE(content.anchoredPosition().y, 200.01f);

    input.MouseMove(Middle);
    input.MouseScroll({0, -1000});
    RunFrame();
    EXPECT_NEAR(scroll.normalizedPosition().y, 0, 1e-5f);
    bar.value(0.5f);
    EXPECT_NEAR(content.anchoredPosition().y, 100, 0.01f);
    RunFrame();
    EXPECT_NEAR(bar.value(), 0.5f, 1e-5f);
}

TEST_F(ControlsTest, AFlickWithinAFrameScrolls) {
    auto& scroll = AddControl<ScrollRect>();
    scroll.movementType = MovementType::Unrestricted;
    scroll.content = &AddRect(scroll.Object(), {200, 2000});
    RunFrame();
    Press(Middle);
    input.TouchMove(1, {500, 350});
    Release();
    const float followed = 100 - ui.events.dragThreshold;
    EXPECT_GE(scroll.content->anchoredPosition().y, followed);
    RunFrame();
    EXPECT_GT(scroll.content->anchoredPosition().y, 2 * followed) << "it goes on";
}

TEST_F(ControlsTest, WheelsAndTouchpadsScrollSideways) {
    auto& scroll = AddControl<ScrollRect>();
    scroll.vertical = false;
    scroll.movementType = MovementType::Unrestricted;
    scroll.scrollSensitivity = 10;
    scroll.content = &AddRect(scroll.Object(), {2000, 40});
    input.MouseMove(Middle);
    RunFrame();
    const std::pair<Vector2, float> moves[] = {
        {{0, 1}, 10}, {{0.2f, 1}, 10}, {{0.2f, -1}, -10}, {{1, 0.2f}, -10}, {{-1, 0.2f}, 10}};
    for (const auto& [scrolled, moved] : moves) {
        scroll.content->anchoredPosition({});
        scroll.velocity = {200, 0}; // from a drag
        input.MouseScroll(scrolled);
        RunFrame();
        EXPECT_EQ(scroll.content->anchoredPosition(), (Vector2{moved, 0})) << scrolled.x << ", " << scrolled.y;
    }
}

TEST_F(ControlsTest, APressThatStopsScrollingClicksNothing) {
    auto& scroll = AddControl<ScrollRect>();
    RectTransform& content = AddRect(scroll.Object(), {200, 2000});
    scroll.content = &content;
    content.Object().AddComponent<Graphic>();
    int32_t clicks = 0;
    const Disposable counting = content.Object().AddComponent<Button>().clicked.Subscribe([&] { clicks++; });
    RunFrame();
    Press(Middle);
    Move({500, 261});
    Move({500, 321});
    Release();
    EXPECT_GT(scroll.velocity.y, 100);
    Click(Middle);
    EXPECT_EQ(clicks, 0);
    Click(Middle);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, DropdownsChooseAnOption) {
    auto& dropdown = AddControl<Dropdown>();
    auto& caption = AddRect(dropdown.Object(), {100, 40}).Object().AddComponent<Label>();
    RectTransform& list = AddRect(dropdown.Object(), {200, 100}, {0, -100});
    auto& item = AddRect(list.Object(), {200, 30}).Object().AddComponent<Button>();
    item.Object().AddComponent<Image>();
    AddRect(item.Object(), {100, 30}).Object().AddComponent<Label>();
    dropdown.captionText = &caption;
    dropdown.list = &list;
    dropdown.item = &item;
    std::vector<int32_t> values;
    const auto recording = Record(dropdown.valueChanged, values);
    List<DropdownOption> options;
    for (const char* text : {"one", "two", "three"}) options.Add({text});
    dropdown.options(options);
    EXPECT_EQ(caption.text(), "one");
    dropdown.value(7);
    EXPECT_EQ(caption.text(), "three");
    dropdown.options({});
    EXPECT_EQ(dropdown.value(), 2) << "new options leave the index alone";
    dropdown.value(2);
    EXPECT_EQ(dropdown.value(), -1);
    dropdown.options(options);
    EXPECT_EQ(values, (std::vector{2, -1}));

    RunFrame();
    Click(Middle);
    ASSERT_TRUE(dropdown.IsOpen());
    const auto labels = list.Object().GetComponentsInChildren<Label>();
    ASSERT_EQ(labels.size(), 3u);
    EXPECT_EQ(labels[1]->text(), "two");
    Click({500, 150}); // all lie in the same place; the last is on top
    EXPECT_EQ(dropdown.value(), 2);
    EXPECT_FALSE(dropdown.IsOpen());
    Click(Middle);
    Click({10, 10});
    EXPECT_FALSE(dropdown.IsOpen());
    EXPECT_EQ(values, (std::vector{2, -1, 2}));
    EXPECT_TRUE(list.Object().GetComponentsInChildren<Label>().empty());
    Click(Middle);
    PressKeys({Key::Return});
    EXPECT_FALSE(dropdown.IsOpen());

    dropdown.Open();
    screen.FindChild("Blocker")->DestroyNow();
    dropdown.Close();
    EXPECT_FALSE(list.Object().activeSelf());
}

TEST_F(ControlsTest, InputFieldsTakeWhatIsTyped) {
    auto& field = AddControl<InputField>();
    auto& label = AddRect(field.Object(), {200, 40}).Object().AddComponent<Label>();
    auto& placeholder = AddRect(field.Object(), {200, 40}).Object().AddComponent<Label>();
    field.textLabel = &label;
    field.placeholder = &placeholder;
    field.enabled(false);
    field.enabled(true);
    std::vector<String> values, submitted;
    const auto recording = Record(field.valueChanged, values);
    const auto submitting = Record(field.submitted, submitted);
    input.Type("lost");
    RunFrame();
    EXPECT_FALSE(input.isTyping);
    Click(Middle);
    EXPECT_TRUE(input.isTyping);
    EXPECT_TRUE(placeholder.enabled());

    input.Type("añ");
    input.Type("b\n😀");
    RunFrame();
    EXPECT_EQ(values, (std::vector<String>{"añ", "añb😀"}));
    EXPECT_EQ(label.text(), "añb😀");
    EXPECT_FALSE(placeholder.enabled());
    PressKeys({Key::Left, Key::Backspace, Key::Left, Key::Delete});
    EXPECT_EQ(field.text(), "a😀");
    PressKeys({Key::Control, Letter('A'), Letter('X'), Letter('V'), Letter('V')});
    EXPECT_EQ(field.text(), "a😀a😀");
    EXPECT_EQ(field.caretPosition(), 4);
    input.KeyDown(Key::Control);
    input.Type("ф");
    PressKeys({Key::Control, Letter('A')});
    EXPECT_EQ(field.text(), "a😀a😀");
    PressKeys({Key::Left});
    EXPECT_EQ(field.caretPosition(), 0) << "the start of what was marked";
    PressKeys({Key::Shift, Key::Right, Key::Right});
    field.characterLimit = 3;
    field.validate = [](const String&, int32_t, char32_t character) -> char32_t { return character == 'x' ? 0 : 'y'; };
    input.Type("xabc");
    RunFrame();
    EXPECT_EQ(field.text(), "ya😀");
    field.text("ya😀");
    values.clear();
    field.text(nullptr);
    EXPECT_EQ(values, std::vector<String>{""});
    field.text("a text that is too long");
    PressKeys({Key::End});
    for (int i = 0; i < 15; i++) PressKeys({Key::Backspace});
    EXPECT_EQ(label.GetRect().anchoredPosition(), Vector2()) << "what is left has room";
    field.text("");
    PressKeys({Key::Return});
    EXPECT_EQ(submitted, std::vector<String>{""});
    EXPECT_EQ(ui.events.selected(), nullptr);
    EXPECT_FALSE(input.isTyping);

    const SceneObject& copy = Instantiate(field.Object(), &screen);
    EXPECT_EQ(copy.GetComponent<InputField>()->textLabel->Object().Children().size(), 2u) << "caret and selection";
    const auto goingOn = field.submitted.Subscribe([&] { ui.events.selected(&placeholder.Object()); });
    ui.events.selected(&field.Object());
    PressKeys({Key::Return});
    EXPECT_EQ(ui.events.selected(), &placeholder.Object());
}

TEST_F(ControlsTest, OnlyTheFirstTouchOfAnInputFieldMarksItsText) {
    auto& field = AddControl<InputField>();
    field.textLabel = &AddRect(field.Object(), {200, 40}).Object().AddComponent<Label>();
    field.text("old");
    RunFrame();
    for (const char* typed : {"new", "er"}) {
        Click(Middle); // behind the text
        input.Type(typed);
        RunFrame();
    }
    EXPECT_EQ(field.text(), "newer");

    field.text("1");
    ui.events.selected(nullptr);
    Click(Middle);
    for (const char* typed : {"1", ".5"}) {
        input.Type(typed);
        RunFrame();
    }
    EXPECT_EQ(field.text(), "1.5") << "what is typed over the same text is no longer marked";

    ui.events.selected(nullptr);
    ui.events.selected(&field.Object()); // as a window does that opens
    input.TouchDown(1, Middle);
    RunFrame();
    input.TouchUp(1);
    input.Type("2");
    RunFrame();
    EXPECT_EQ(field.text(), "2") << "the touch that brings a tablet's keyboard leaves the text marked";
}

TEST_F(ControlsTest, MarkingALongTextKeepsWhereItBegan) {
    auto& field = AddControl<InputField>();
    field.textLabel = &AddRect(field.Object(), {200, 40}).Object().AddComponent<Label>();
    field.enabled(false);
    field.enabled(true);
    field.text("0123456789 0123456789 0123456789 0123456789");
    ui.events.selected(&field.Object());
    PressKeys({Key::Home});
    Press({401, 250});
    for (const float x : {590, 620, 650}) Move({x, 250});
    PressKeys({Key::Delete});
    EXPECT_FALSE(field.text().StartsWith("0"));
}

TEST_F(ControlsTest, LabelsKnowHowMuchRoomTheyNeed) {
    auto& label = AddRect(screen, {1000, 10}).Object().AddComponent<Label>();
    label.text("several words of text");
    const float width = label.GetLayoutSize(Axis::Horizontal).preferred;
    const float height = label.GetLayoutSize(Axis::Vertical).preferred;
    label.GetRect().sizeDelta({width / 2 + 20, 10});
    EXPECT_EQ(label.GetLayoutSize(Axis::Horizontal).preferred, width);
    EXPECT_EQ(label.GetLayoutSize(Axis::Vertical).preferred, height * 3);
    RunFrame();
    ASSERT_EQ(ui.Draws().size(), 1u);
    EXPECT_TRUE(ui.Draws()[0].glyphs);
    EXPECT_GT(ui.Draws()[0].mesh->Data().vertices[0].normal.x, 1) << "large text has sharp edges";
    label.text("<link=home>several</link>");
    EXPECT_EQ(label.LinkAt({500 - width / 4, 250}), "home");
    EXPECT_EQ(label.LinkAt({500, 100}), nullptr);
}

TEST_F(ControlsTest, AHeldKeyChoosesOnce) {
    auto& button = AddControl<Button>();
    int clicks = 0;
    const auto counting = button.clicked.Subscribe([&] { clicks++; });
    ui.events.selected(&button.Object());
    for (int i = 0; i < 3; i++) {
        input.KeyDown(Key::Return);
        RunFrame();
    }
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, GroupsShowTheirControlsAtOnce) {
    auto& button = AddControl<Button>();
    screen.activeSelf(false);
    auto& group = button.Object().AddComponent<CanvasGroup>(); // wakes after the button
    group.interactable(false);
    screen.activeSelf(true);
    const Graphic& graphic = *button.Object().GetComponent<Graphic>();
    EXPECT_EQ(graphic.Tint(), button.colors.disabledColor);
    group.enabled(false);
    for (int i = 0; i < 3; i++) RunFrame();
    EXPECT_EQ(graphic.Tint(), button.colors.normalColor);
}

TEST_F(ControlsTest, AControlMayBeSwitchedOffByItsOwnPress) {
    struct Closer : Component, ISelectHandler {
        void OnSelect() override { Object().activeSelf(false); }
    };
    auto& button = AddControl<Button>();
    button.Object().AddComponent<Closer>();
    RunFrame();
    Click(Middle);
    button.Object().activeSelf(true);
    EXPECT_EQ(button.Object().GetComponent<Graphic>()->Tint(), button.colors.normalColor);
}

TEST_F(ControlsTest, ScrollRectsStayWhereTheyAreWhateverHappensAround) {
    auto& scroll = AddControl<ScrollRect>();
    RectTransform& content = AddRect(scroll.Object(), {200, 240});
    content.pivot({0.5f, 1});
    content.SetInsetAndSizeFromParentEdge(RectEdge::Top, 0, 240);
    scroll.content = &content;
    scroll.horizontal = false;
    for (const float scale : {0.0f, 0.001f, 1.0f}) { // a dialog that opens
        scroll.Object().transform.localScale({scale, scale, scale});
        for (int i = 0; i < 3; i++) RunFrame();
        EXPECT_EQ(content.anchoredPosition(), Vector2()) << scale;
    }

    scroll.normalizedPosition({NAN, NAN});
    scroll.decelerationRate = -1;
    scroll.velocity = {0, 100};
    RunFrame();
    scroll.normalizedPosition({0, 0.5f});
    EXPECT_NEAR(content.anchoredPosition().y, 100, 0.01f);

    // Only the first finger drags it.
    Press(Middle);
    Move({500, 262});
    const float dragged = content.anchoredPosition().y;
    input.TouchDown(2, {450, 250});
    RunFrame();
    input.TouchMove(2, {450, 220});
    RunFrame();
    EXPECT_EQ(content.anchoredPosition().y, dragged);
    input.TouchUp(2);
    Move({500, 264});
    EXPECT_NEAR(content.anchoredPosition().y, dragged + 2, 0.01f);
    scroll.StopMovement();
    for (const float y : {265, 268}) Move({500, y});
    EXPECT_NEAR(content.anchoredPosition().y, dragged + 5, 0.01f) << "it takes hold anew";
}
