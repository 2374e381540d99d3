#include "Ui/Arrival.h"
#include "UiSupport/UiTest.h"

namespace {

std::string calls;

void Note(const Component& component, const char* call) {
    calls += std::string(component.Object().name.View()) + call + " ";
}

struct Presser : Component, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler {
    void OnPointerDown(const PointerEvent&) override { Note(*this, "+"); }
    void OnPointerUp(const PointerEvent&) override { Note(*this, "-"); }
    void OnPointerClick(const PointerEvent&) override { Note(*this, "!"); }
};
struct Hoverer : Component, IPointerEnterHandler, IPointerExitHandler {
    void OnPointerEnter(const PointerEvent&) override { Note(*this, ">"); }
    void OnPointerExit(const PointerEvent&) override { Note(*this, "<"); }
};
struct Dragger : Component, IBeginDragHandler, IDragHandler, IEndDragHandler {
    void OnBeginDrag(const PointerEvent&) override { Note(*this, "("); }
    void OnDrag(const PointerEvent& event) override { Note(*this, event.delta.x > 0 ? "=>" : "<="); }
    void OnEndDrag(const PointerEvent&) override { Note(*this, ")"); }
};
struct Chosen : Component, ISelectHandler, IDeselectHandler, IMoveHandler, ISubmitHandler, ICancelHandler {
    void OnSelect() override { Note(*this, "on"); }
    void OnDeselect() override { Note(*this, "off"); }
    void OnMove(MoveDirection direction) override { Note(*this, std::to_string(int(direction)).c_str()); }
    void OnSubmit() override { Note(*this, "ok"); }
    void OnCancel() override { Note(*this, "no"); }
};

struct EventSystemTest : UiTest {
    // B stands in A, C beside them.
    SceneObject &a = Add(screen, {200, 100}, {}, "a"), &b = Add(a, {100, 100}, {}, "b");
    SceneObject& c = Add(screen, {50, 50}, {200, 0}, "c");

    EventSystemTest() {
        RunFrame();
        calls = "";
    }
    static SceneObject& Add(SceneObject& parent, Vector2 size, Vector2 position, const char* name) {
        SceneObject& object = AddRect(parent, size, position, name).Object();
        object.AddComponent<Graphic>();
        return object;
    }
    std::string Calls() { return std::exchange(calls, ""); }
    // Until a press is no double click any more.
    void Pause() {
        for (int i = 0; i < 4; i++) RunFrame();
    }
};

} // namespace

TEST_F(EventSystemTest, APressReachesTheNearestWhoWantsIt) {
    a.AddComponent<Presser>();
    Click({500, 250});
    EXPECT_EQ(Calls(), "a+ a- a! ");
    b.AddComponent<Presser>();
    b.AddComponent<Presser>();
    Pause();
    Click({500, 250});
    EXPECT_EQ(Calls(), "b+ b+ b- b- b! b! ") << "each component, in order";
    Press({500, 250});
    Move({420, 250});
    Release();
    EXPECT_EQ(Calls(), "b+ b+ b- b- ") << "released elsewhere";
    Press({500, 250});
    b.DestroyNow();
    Release();
    EXPECT_EQ(Calls(), "b+ b+ ");
    Click({900, 20});
    EXPECT_EQ(Calls(), "");
    Press({420, 250});
    input.ReleaseAll();
    Release();
    EXPECT_EQ(Calls(), "a+ a- ") << "who turns to another window has not clicked";
}

TEST_F(EventSystemTest, APressCountsForWhatWasThereWhenItBegan) {
    a.AddComponent<Presser>();
    auto& arrival = a.AddComponent<Arrival>();
    arrival.isUnderWay = true;
    Press({500, 250});
    arrival.isUnderWay = false;
    Release();
    EXPECT_EQ(Calls(), "");
    Click({500, 250});
    EXPECT_EQ(Calls(), "a+ a- a! ");
}

TEST_F(EventSystemTest, ADoubleClickIsOnlyForWhatItBeganOn) {
    a.AddComponent<Presser>();
    Click({500, 250});
    Click({500, 250});
    EXPECT_EQ(Calls(), "a+ a- a! a+ a- a! ");
    b.AddComponent<Presser>();
    ui.events.selected(&c);
    Click({500, 250});
    EXPECT_EQ(Calls(), "") << "the first click may have brought b there";
    EXPECT_EQ(ui.events.selected(), &c) << "such as a field to type into";
    for (int i = 0; i < 5; i++) {
        input.TouchDown(1, {500, 250});
        input.TouchUp(1);
    }
    for (int i = 0; i < 10; i++) RunFrame();
    EXPECT_EQ(Calls(), "") << "clicks while a long frame was loading b";
    Pause();
    Click({500, 250});
    EXPECT_EQ(Calls(), "b+ b- b! ");
    Click({420, 250});
    EXPECT_EQ(Calls(), "a+ a- a! ") << "a quick click beside it";
}

TEST_F(EventSystemTest, ThePointerEntersAllThatItIsIn) {
    for (SceneObject* object : {&a, &b, &c}) object->AddComponent<Hoverer>();
    for (const Vector2 position : {Vector2{500, 250}, {420, 250}, {700, 250}, {0, 0}}) {
        input.MouseMove(position);
        RunFrame();
        calls += "| ";
    }
    EXPECT_EQ(Calls(), "b> a> | b< | a< c> | c< | ");
    Click({500, 250});
    EXPECT_EQ(Calls(), "b> a> b< a< ") << "a finger that is lifted is nowhere";
    Press({500, 250});
    ui.events.Forget(b);
    EXPECT_EQ(Calls(), "b> a> b< ");
}

TEST_F(EventSystemTest, ACapturedMouseIsOverNothing) {
    a.AddComponent<Presser>();
    a.AddComponent<Hoverer>();
    input.MouseMove({420, 250});
    RunFrame();
    input.mouseCaptured(true);
    input.KeyDown(Key::MouseRight);
    RunFrame();
    EXPECT_EQ(Calls(), "a> a< ");
}

TEST_F(EventSystemTest, AfterATouchTheMouseIsOverNothingUntilItMoves) {
    a.AddComponent<Hoverer>();
    input.MouseMove({420, 250});
    RunFrame();
    Click({900, 20});
    EXPECT_EQ(Calls(), "a> a< ");
    input.MouseMoveBy({1, 0});
    RunFrame();
    EXPECT_EQ(Calls(), "a> ");
}

TEST_F(EventSystemTest, DraggingTakesThePressAway) {
    a.AddComponent<Dragger>();
    b.AddComponent<Presser>();
    Press({500, 250});
    Move({505, 250});
    EXPECT_EQ(Calls(), "b+ ");
    Move({515, 250});
    Move({505, 250});
    EXPECT_EQ(Calls(), "b- a( a=> a<= ");
    Release();
    EXPECT_EQ(Calls(), "a) ");

    // One who drags and clicks itself hears both.
    b.AddComponent<Dragger>();
    Press({500, 250});
    Move({515, 250});
    Release();
    EXPECT_EQ(Calls(), "b+ b( b=> b- b! b) ");
}

TEST_F(EventSystemTest, AMouseMayMoveWhileItClicks) {
    a.AddComponent<Dragger>();
    b.AddComponent<Presser>();
    ui.events.dragThreshold = 4;
    const auto press = [&](int32_t finger, float from, float to) {
        input.TouchDown(finger, {from, 250});
        RunFrame();
        input.TouchMove(finger, {to, 250});
        RunFrame();
        input.TouchUp(finger);
        RunFrame();
        return Calls();
    };
    EXPECT_EQ(press(1, 500, 506), "b+ b- a( a=> a) ");
    EXPECT_EQ(press(Input::Mouse, 500, 506), "b+ b- b! ");
    EXPECT_EQ(press(Input::Mouse, 500, 512), "b+ b- a( a=> a) ");
    b.AddComponent<Dragger>();
    EXPECT_EQ(press(Input::Mouse, 500, 506), "b+ b( b=> b- b! b) ") << "such as a slider, which follows at once";
    Add(b, {100, 100}, {}, "opened").AddComponent<Presser>();
    RunFrame();
    EXPECT_EQ(press(Input::Mouse, 512, 512), "") << "the second half of a double click";
    Pause();
    EXPECT_EQ(press(Input::Mouse, 512, 512), "opened+ opened- opened! ");
}

TEST_F(EventSystemTest, KeysGoToTheSelectedObject) {
    a.AddComponent<Chosen>();
    c.AddComponent<Chosen>();
    input.KeyDown(Key::Return);
    RunFrame();
    ui.events.selected(&a);
    for (const Key key : {Key::Left, Key::Up, Key::Right, Key::Down, Key::Space, Key::Escape}) input.KeyDown(key);
    RunFrame();
    EXPECT_EQ(Calls(), "aon a0 a1 a2 a3 aok ano ");
    ui.events.selected(&c);
    ui.events.selected(&c);
    EXPECT_EQ(Calls(), "aoff con ");
    Press({900, 20});
    EXPECT_EQ(Calls(), "coff ");
    EXPECT_EQ(ui.events.selected(), nullptr);
}

TEST_F(EventSystemTest, EventsTellTheFingerAndTheButton) {
    struct Recorder : Component, IPointerDownHandler {
        std::vector<std::pair<int32_t, PointerButton>> presses;
        void OnPointerDown(const PointerEvent& event) override {
            presses.push_back({event.pointerId, event.button});
            EXPECT_EQ(event.hit.Get(), &Object());
            EXPECT_EQ(event.position, (Vector2{700, 250}));
        }
    };
    auto& recorder = c.AddComponent<Recorder>();
    input.MouseMove({700, 250});
    input.KeyDown(Key::MouseRight);
    input.TouchDown(2, {700, 250});
    input.TouchDown(Input::Mouse, {700, 250});
    RunFrame();
    EXPECT_EQ(recorder.presses, (std::vector<std::pair<int32_t, PointerButton>>{
                                    {2, PointerButton::Left}, {0, PointerButton::Left}, {0, PointerButton::Right}}));
}
