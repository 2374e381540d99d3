#include "Animation/Animator.h"

#include "Animation/Animation.h"
#include "Animation/RigBuilder.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"
#include "Types/Describe.h"
#include "Ui/Arrival.h"
#include "Ui/CanvasGroup.h"

#include <gtest/gtest.h>

namespace {

enum class Signal { Closed, Open };
DESCRIBED(Signal)
DESCRIBE(Signal, VALUES(Closed, Open))

std::string calls; // of whoever notes them

struct Beacon : Component {
    float power = 0.5f;
    String label = "none";
    Handle<AnimationClip> clip;
    Signal sign = Signal::Closed;
    Vector2 size() const { return _size; }
    void size(Vector2 value) { _size = value; }

    void Ring() { calls += "ring "; }
    void OnClosed() { calls += "closed "; }
    void Say(const String& text) { calls += std::string(text.View()) + " "; }
    void Count(int32_t number) { calls += std::to_string(number) + " "; }
    void Show(Signal value) { calls += value == Signal::Open ? "open " : "closed "; }

    Vector2 _size = {3, 4};
};
DESCRIBED(Beacon)
DESCRIBE(
    Beacon, BASE(Component) PROPERTIES(size) FIELDS(power, sign, label, clip) ACTIONS(Ring, OnClosed, Say, Count, Show))

struct Ender : Component {
    void End() { Object().DestroyNow(); }
};
DESCRIBED(Ender)
DESCRIBE(Ender, BASE(Component) ACTIONS(End))

// Notes the calls for a state or machine by its name and a letter, and does something in one of them.
struct Note : StateBehaviour {
    String name;

    static inline std::string when;
    static inline std::function<void(Animator&)> deed;

    void Add(Animator& animator, const char* call) const {
        const std::string text = std::string(name.View()) + call;
        calls += text + " ";
        if (text == when) deed(animator);
    }
    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override { Add(animator, "+"); }
    void StateUpdated(Animator& animator, const AnimatorStateInfo&, int32_t) override { Add(animator, "."); }
    void StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) override { Add(animator, "-"); }
    void MachineEntered(Animator& animator) override { Add(animator, ">"); }
    void MachineLeft(Animator& animator) override { Add(animator, "<"); }
};
DESCRIBED(Note)
DESCRIBE(Note, BASE(StateBehaviour) FIELDS(name))

class AnimatorTest : public testing::Test {
protected:
    Tests::TempFolder folder;
    std::vector<String> errors;
    UnhandledErrorHandler before =
        SetUnhandledErrorHandler([this](const std::exception_ptr& error) { errors.push_back(ErrorText(error)); });
    Application application;
    SceneObject& root = application.ActiveScene().Add("root");
    Beacon& lamp = root.AddComponent<Beacon>();

    AnimatorTest() {
        Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), folder.Path()});
        calls.clear();
        Note::when.clear();
    }
    ~AnimatorTest() override { SetUnhandledErrorHandler(before); }

    void Write(const char* name, std::string_view text) { Files::Write(folder / (std::string(name) + ".json"), text); }
    // One that drives the lamp's power in a straight line.
    void WriteClip(const char* name, float from, float to, const char* more = "") {
        const std::string slope = std::to_string(to - from);
        Write(name, R"({ "tracks": [ { "component": "Beacon", "member": "power", "curve": { "keys": [[0, )" +
                        std::to_string(from) + ", " + slope + ", " + slope + "], [1, " + std::to_string(to) + ", " +
                        slope + ", " + slope + "]] } } ]" + more + " }");
    }
    Animator& Animate(std::string_view controller) {
        Write("Controller", controller);
        auto& animator = root.AddComponent<Animator>();
        animator.controller(&application.GetAssets().Get<AnimatorController>("Controller"));
        return animator;
    }
    std::string TakeCalls() { return std::exchange(calls, ""); }
};

} // namespace

TEST_F(AnimatorTest, ClipsDriveAnyNumberAndCallActions) {
    Write("Clip", R"({
        "tracks": [
            { "component": "Beacon", "member": "size.y", "curve": { "keys": [[0, 0], [1, 10]] } },
            { "component": "Beacon", "member": "sign", "curve": { "keys": [[0, 1]] } },
            { "path": "a/b", "component": "Transform", "member": "localEulerAngles.y", "curve": { "keys": [[0, 90]] } },
            { "path": "a", "component": "SceneObject", "member": "activeSelf", "curve": { "keys": [[0, 0]] } },
            { "component": "Beacon", "member": "label", "steps": [[0, "low"], [0.5, "high"]] },
            { "component": "Beacon", "member": "clip", "steps": [[0.5, "Other"]] },
            { "path": "missing", "component": "Beacon", "member": "power", "curve": { "keys": [[0, 1]] } }
        ],
        "events": [[0, "Ring"], [0.25, "Say", "hello"], [0.5, "Count", 3], [0.5, "Nobody"], [1, "Show", "Open"]] })");
    Write("Other", "{}");
    SceneObject& child = root.AddChild("a");
    SceneObject& grandchild = child.AddChild("b");
    auto& animation = root.AddComponent<Animation>();
    animation.clip = &application.GetAssets().Get<AnimationClip>("Clip");
    animation.Play();
    EXPECT_EQ(animation.clip->length, 1);

    application.RunFrame(0.25);
    EXPECT_EQ(TakeCalls(), "ring ");
    EXPECT_EQ(lamp.label, "low");
    EXPECT_FALSE(lamp.clip);
    application.RunFrame(0.25);
    EXPECT_EQ(TakeCalls(), "hello ");
    EXPECT_EQ(lamp.label, "high");
    EXPECT_EQ(lamp.clip->name, "Other");
    EXPECT_EQ(lamp.size(), (Vector2{3, 5})) << "the other half stays";
    EXPECT_EQ(lamp.sign, Signal::Open);
    EXPECT_EQ(grandchild.transform.localRotation(), Quaternion::Euler({0, 90, 0}));
    EXPECT_FALSE(child.activeSelf());

    animation.time = 0.75f;
    animation.Sample();
    EXPECT_GT(lamp.size().y, 5);
    application.RunFrame(0.3);
    EXPECT_EQ(TakeCalls(), "open ") << "what is skipped is not called";
    EXPECT_FALSE(animation.IsPlaying());
    EXPECT_EQ(lamp.size().y, 10) << "it stays as it was at the end";
    EXPECT_EQ(animation.time, 0);
    animation.Play();
    application.RunFrame(0.25);
    EXPECT_LT(lamp.size().y, 10);
    animation.clip->posesPerSecond = 1.5f; // a second isn't a whole number of them
    root.activeSelf(false);
    EXPECT_EQ(lamp.size().y, 10) << "nothing is left half-way";
    EXPECT_TRUE(errors.empty());
}

TEST_F(AnimatorTest, FaultyFilesGiveAnErrorAndAStandIn) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({ "tracks": [ { "component": "Nothing", "member": "power" } ] })", "There is no component Nothing."},
        {R"({ "tracks": [ { "component": "Beacon", "member": "size.z" } ] })", "has no member z"},
        {R"({ "tracks": [ { "component": "Beacon", "member": "size" } ] })", "Beacon.size is nothing"},
        {R"({ "tracks": [ { "component": "Beacon", "member": "power", "curve": { "keys": [[1], [0]] } } ] })", "order"},
        {R"({ "tracks": [ { "component": "Beacon", "member": "label", "curve": { "keys": [[0, 9]] } } ] })", "nothing"},
        {R"({ "layers": [ { "name": "Base" } ] })", "has no states"},
        {R"({ "layers": [ { "states": [ { "transitions": [ { "to": "x" } ] } ] } ] })", "There is no state x."},
        {R"({ "layers": [ { "states": [ { "name": "a", "transitions": [ { "to": "a", "when": [["x"]] } ] } ] } ] })",
            "There is no parameter x."},
        {R"({ "parameters": [["a"], ["a"]] })", ""},
        {R"({ "original": "Faulty9" })", "needs itself"},
        {R"({ "tracks": [], "length": -1 })", "negative"},
    };
    int number = 0;
    for (const auto& [text, error] : cases) {
        const std::string name = "Faulty" + std::to_string(number++);
        Write(name.c_str(), text);
        errors.clear();
        if (strstr(text, "tracks"))
            EXPECT_EQ(application.GetAssets().Get<AnimationClip>(name).tracks.Count(), 0);
        else
            EXPECT_TRUE(application.GetAssets().Get<AnimatorController>(name).Clips().empty());
        ASSERT_FALSE(errors.empty()) << text;
        EXPECT_TRUE(errors[0].Contains(name)) << errors[0].View();
        EXPECT_TRUE(errors[0].Contains(error)) << errors[0].View();
    }
}

TEST_F(AnimatorTest, TransitionsFollowParameters) {
    WriteClip("Bright", 1, 1, R"(, "loops": true)");
    WriteClip("Flash", 0, 1, R"(, "events": [[1, "Ring"]])");
    Animator& animator = Animate(R"({
        "parameters": [["isOn", "Bool"], ["flash", "Trigger"], ["level", "Int"], ["pace", "Float", 1]],
        "layers": [ { "name": "Base",
            "states": [
                { "name": "Off", "transitions": [ { "to": "On", "when": [["isOn"]], "duration": 0.5 } ] },
                { "name": "On", "tag": "Lit", "clip": "Bright", "transitions": [
                    { "to": "Off", "when": [["isOn", "Equal"], ["level", "Less", 3]] } ] },
                { "name": "Flash", "clip": "Flash", "speedParameter": "pace", "transitions": [ { "to": "Off" } ] } ],
            "transitions": [ { "to": "Flash", "when": [["flash"]] } ] } ] })");
    const auto state = [&] { return animator.CurrentState().name; };
    application.RunFrame(0.25);
    EXPECT_EQ(state(), AnimatorName("Off").hash);

    Disposable setting = application.Frames().Subscribe([&] { animator.Set("isOn", true); });
    application.RunFrame(0.25);
    EXPECT_EQ(animator.TransitionProgress(), 0) << "it begins in the same frame";
    application.RunFrame(0.25);
    EXPECT_EQ(animator.TransitionProgress(), 0.5f);
    EXPECT_EQ(animator.NextState()->tag, AnimatorName("Lit").hash);
    EXPECT_EQ(lamp.power, 0.75f) << "halfway from what it was at first";
    application.RunFrame(0.25);
    EXPECT_EQ(animator.TransitionProgress(), std::nullopt);
    EXPECT_EQ(state(), AnimatorName("On").hash);
    EXPECT_EQ(lamp.power, 1);

    setting.Dispose();
    animator.Set("isOn", false);
    animator.Set("level", 3.9);
    animator.Set("nothing", 1);
    EXPECT_EQ(animator.Get("level"), 3);
    application.RunFrame(0.25);
    EXPECT_EQ(state(), AnimatorName("On").hash) << "both conditions must be met";
    EXPECT_GT(animator.CurrentState().time, 0);

    animator.Set("flash", true);
    animator.Set("pace", 2);
    application.RunFrame(0.25);
    EXPECT_EQ(state(), AnimatorName("Flash").hash);
    EXPECT_EQ(animator.Get("flash"), 0) << "taken back";
    application.RunFrame(0.25);
    EXPECT_EQ(lamp.power, 0.5f);
    animator.Set("flash", true);
    application.RunFrame(0.125);
    EXPECT_EQ(animator.CurrentState().time, 0) << "a trigger starts the same state anew";
    application.RunFrame(0.25);
    EXPECT_EQ(TakeCalls(), "");
    application.RunFrame(0.3);
    EXPECT_EQ(TakeCalls(), "ring ");
    EXPECT_EQ(state(), AnimatorName("Off").hash) << "it ends by itself";
    EXPECT_EQ(lamp.power, 0.5f) << "as it was at first";
}

TEST_F(AnimatorTest, BehavioursAreToldOnceOfEachStateAndMachine) {
    WriteClip("Loop", 0, 1, R"(, "loops": true)");
    Animator& animator = Animate(R"({
        "parameters": [["go", "Trigger"]],
        "layers": [ { "name": "Base",
            "states": [ { "name": "A", "behaviours": [ { "@type": "Note", "name": "A" } ],
                "transitions": [ { "to": "M", "when": [["go"]], "duration": 0.5 } ] } ],
            "machines": [ { "name": "M", "behaviours": [ { "@type": "Note", "name": "M" } ],
                "states": [
                    { "name": "B", "clip": "Loop", "behaviours": [ { "@type": "Note", "name": "B" } ],
                      "transitions": [ { "to": "C", "when": [["go"]] } ] },
                    { "name": "C", "behaviours": [ { "@type": "Note", "name": "C" } ],
                      "transitions": [ { "to": "A", "when": [["go"]], "duration": 1 } ] } ] } ] } ] })");
    EXPECT_EQ(animator.FindBehaviours<Note>().size(), 4u);
    EXPECT_EQ(TakeCalls(), "");
    application.RunFrame(0.25);
    EXPECT_EQ(TakeCalls(), "A+ A. ");

    const auto go = [&] {
        animator.Set("go", true);
        application.RunFrame(0.25);
        return TakeCalls();
    };
    EXPECT_EQ(go(), "M> B+ A. B. ");
    EXPECT_EQ(go(), "B- C+ A- C. ") << "the transition is interrupted; the machine is not left";
    EXPECT_EQ(animator.CurrentState().path, AnimatorName("Base.M.C").hash);

    EXPECT_EQ(go(), "A+ C. A. ");
    animator.Play("A", 0, 0.25f);
    EXPECT_EQ(TakeCalls(), "") << "it is on the way there already";
    animator.Play("C");
    EXPECT_EQ(TakeCalls(), "A- ") << "cut short";
    animator.Play("Base.M.B", 0, 0.5f);
    EXPECT_EQ(TakeCalls(), "C- B+ ");
    animator.Play("B", 0, 0.25f);
    EXPECT_EQ(TakeCalls(), "");
    EXPECT_EQ(animator.CurrentState().time, 0.25f);
    animator.Play("Nothing");
    animator.Play("A", 7);
    EXPECT_EQ(TakeCalls(), "");

    root.activeSelf(false);
    EXPECT_EQ(TakeCalls(), "B- M< ");
    root.activeSelf(true);
    application.RunFrame(0.25);
    EXPECT_EQ(TakeCalls(), "A+ A. ") << "it starts anew";
    animator.keepsState = true;
    animator.Play("B");
    TakeCalls();
    root.activeSelf(false);
    root.activeSelf(true);
    application.RunFrame(0.25);
    EXPECT_EQ(TakeCalls(), "B. ");
}

TEST_F(AnimatorTest, RunningTransitionsAreInterruptedWithoutAJump) {
    WriteClip("Zero", 0, 0);
    WriteClip("Ten", 10, 10);
    WriteClip("Twenty", 20, 20);
    Animator& animator = Animate(R"({
        "parameters": [["walks", "Bool"], ["turn", "Int"], ["dead", "Bool"]],
        "layers": [ { "name": "Base", "transitions": [ { "to": "Dead", "when": [["dead"]] } ], "states": [
            { "name": "Idle", "clip": "Zero", "behaviours": [ { "@type": "Note", "name": "i" } ],
              "transitions": [ { "to": "Walk", "when": [["walks"]], "duration": 1 } ] },
            { "name": "Walk", "clip": "Ten", "behaviours": [ { "@type": "Note", "name": "w" } ],
              "transitions": [ { "to": "Turn", "when": [["turn", "Equal", 1]], "duration": 1 } ] },
            { "name": "Turn", "clip": "Twenty", "behaviours": [ { "@type": "Note", "name": "t" } ],
              "transitions": [ { "to": "Idle", "when": [["walks", "Equal"]], "duration": 1 } ] },
            { "name": "Dead", "clip": "Ten", "behaviours": [ { "@type": "Note", "name": "d" } ] } ] } ] })");
    const auto step = [&](const char* parameter, int32_t value, float seconds) {
        TakeCalls();
        animator.Set(parameter, value);
        animator.Update(seconds);
        return TakeCalls();
    };
    step("walks", 1, 0);
    step("walks", 1, 0.5f);
    EXPECT_EQ(lamp.power, 5);
    EXPECT_EQ(step("turn", 1, 0), "w- t+ i. t. ");
    EXPECT_EQ(lamp.power, 5);
    step("turn", 0, 0.5f);
    EXPECT_EQ(lamp.power, 12.5f);
    EXPECT_EQ(step("walks", 0, 0), "i- i+ t. i. ") << "back to the state that was being left";
    EXPECT_EQ(lamp.power, 12.5f);
    EXPECT_EQ(step("dead", 1, 0.1f), "i- d+ t- d. ");
    EXPECT_EQ(lamp.power, 10);
}

TEST_F(AnimatorTest, AStateThatBeginsAnewFadesFromWhereItWas) {
    WriteClip("Strike", 0, 10, R"(, "events": [[0.75, "Ring"]])");
    Animator& animator = Animate(R"({
        "parameters": [["strike", "Trigger"]],
        "layers": [ { "name": "Base", "transitions": [ { "to": "Strike", "when": [["strike"]], "duration": 0.5 } ],
            "states": [ { "name": "Strike", "clip": "Strike" } ] } ] })");
    const auto update = [&](float seconds) {
        animator.Update(seconds);
        return lamp.power;
    };
    EXPECT_FLOAT_EQ(update(0.5f), 5);
    animator.Set("strike", true);
    EXPECT_FLOAT_EQ(update(0.125f), 6.25f);
    EXPECT_FLOAT_EQ(update(0.25f), 4.375f) << "halfway from there to 2.5";
    EXPECT_FLOAT_EQ(update(0.25f), 5);
    EXPECT_EQ(TakeCalls(), "") << "the first one was cut short";
    update(0.5f);
    EXPECT_EQ(TakeCalls(), "ring ");
}

TEST_F(AnimatorTest, LayersLieOnTopOfEachOther) {
    WriteClip("Half", 0, 0);
    WriteClip("Full", 1, 1);
    Write("Turn", R"({ "tracks": [
        { "component": "Transform", "member": "localEulerAngles.y", "curve": { "keys": [[0, 350]] } },
        { "member": "fov", "curve": { "keys": [[0, 60]] } } ] })");
    Animator& animator = Animate(R"({
        "parameters": [["fov", "Float", 20]],
        "layers": [
            { "name": "Base", "states": [ { "name": "Half", "clip": "Half" } ] },
            { "name": "Top", "weight": 0, "states": [ { "name": "Full", "clip": "Full" }, { "name": "Empty" },
                { "name": "Turn", "clip": "Turn" } ] } ] })");
    root.transform.localEulerAngles({0, 10, 0});
    application.RunFrame(0.1);
    EXPECT_EQ(lamp.power, 0);
    EXPECT_EQ(animator.Get("fov"), 20);

    const int32_t top = animator.LayerIndex("Top");
    EXPECT_EQ(top, 1);
    EXPECT_EQ(animator.LayerIndex("top"), -1);
    animator.LayerWeight(top, 0.25f);
    animator.LayerWeight(-1, 1);
    application.RunFrame(0.1);
    EXPECT_EQ(lamp.power, 0.25f);
    animator.Play("Empty", top);
    application.RunFrame(0.1);
    EXPECT_EQ(lamp.power, 0) << "what a state does not drive shows through";

    animator.Play("Turn", top);
    animator.LayerWeight(top, 0.5f);
    application.RunFrame(0.1);
    EXPECT_EQ(animator.Get("fov"), 40);
    const float angle = root.transform.localEulerAngles().y;
    EXPECT_NEAR(std::min(angle, 360 - angle), 0, 0.001f) << "from 10 to 350 the short way";
}

TEST_F(AnimatorTest, ControllersCanBeOverridden) {
    WriteClip("Shot01", 0, 0.25f);
    WriteClip("Reload", 0, 0.5f);
    WriteClip("AxeShot", 0, 1, R"(, "length": 0.5)");
    Write("Axe", R"({ "original": "Controller", "overrides": [["Shot01", "AxeShot"]] })");
    Animator& animator = Animate(R"({ "layers": [ { "name": "Base",
        "states": [ { "name": "Shot", "clip": "Shot01" }, { "name": "Reload", "clip": "Reload" } ] } ] })");
    application.RunFrame(0.25);
    animator.controller(&application.GetAssets().Get<AnimatorController>("Axe"));
    const auto clips = animator.controller()->Clips();
    ASSERT_EQ(clips.size(), 2u);
    EXPECT_EQ(clips[0]->name, "AxeShot");
    EXPECT_EQ(clips[1]->name, "Reload");
    application.RunFrame(0.25);
    EXPECT_EQ(lamp.power, 0.25f);
    EXPECT_EQ(animator.CurrentState().time, 0.5f);
}

TEST_F(AnimatorTest, RootMotionIsToldAndNotApplied) {
    Write("Walk", R"({ "loops": true, "root": { "z": { "keys": [[0, 0, 2, 2], [1, 2, 2, 2]] },
        "yaw": { "keys": [[0, 0, 90, 90], [1, 90, 90, 90]] } } })");
    Animator& animator = Animate(R"({ "parameters": [["pace", "Float", 1]], "layers": [ { "name": "Base",
        "states": [ { "name": "Walk", "clip": "Walk", "speedParameter": "pace" } ] } ] })");
    EXPECT_EQ(animator.CurrentState().clip->AverageVelocity(), (Vector3{0, 0, 2}));
    root.transform.localEulerAngles({0, 90, 0});
    RootMotion sum;
    int updates = 0;
    const Disposable hearing = animator.moved.Subscribe([&](const RootMotion& motion) {
        sum.position += motion.position;
        sum.rotation = motion.rotation * sum.rotation;
        updates++;
    });
    for (int i = 0; i < 10; i++) application.RunFrame(0.25);
    EXPECT_NEAR(sum.position.x, 5, 1e-4f) << "in the world, over the end of the loop";
    EXPECT_NEAR(sum.position.z, 0, 1e-4f);
    EXPECT_NEAR(sum.rotation.EulerAngles().y, 225, 1e-3f);
    EXPECT_EQ(root.transform.localPosition(), Vector3());

    animator.Set("pace", 0);
    application.RunFrame(0.25);
    application.RunFrame(0.25);
    EXPECT_NEAR(sum.position.x, 5, 1e-4f);
    EXPECT_EQ(updates, 12) << "who stands hears of it";
}

TEST_F(AnimatorTest, RebindPutsEverythingBack) {
    Write("Full", R"({ "tracks": [ { "component": "Beacon", "member": "power", "curve": { "keys": [[0, 1]] } },
        { "component": "Beacon", "member": "label", "steps": [[0, "full"]] } ] })");
    Animator& animator = Animate(R"({ "parameters": [["isOn", "Bool"]], "layers": [ { "name": "Base", "states": [
        { "name": "Off", "transitions": [ { "to": "On", "when": [["isOn"]] } ] }, { "name": "On", "clip": "Full" } ] } ] })");
    animator.Set("isOn", true);
    animator.Update(0);
    EXPECT_EQ(lamp.power, 1);
    EXPECT_EQ(lamp.label, "full");
    lamp.power = 0.25f;
    application.RunFrame(0.1);
    EXPECT_EQ(lamp.power, 1) << "what it drives is written in every frame";
    animator.Rebind();
    EXPECT_EQ(lamp.power, 0.5f);
    EXPECT_EQ(lamp.label, "none");
    EXPECT_EQ(animator.Get("isOn"), 0);
    EXPECT_EQ(animator.CurrentState().name, AnimatorName("Off").hash);
}

TEST_F(AnimatorTest, AnyCallMayEndOrChangeAnything) {
    WriteClip("Loop", 0, 1, R"(, "loops": true, "events": [[0.1, "Ring"]])");
    Write("Other", R"({ "layers": [ { "name": "Other", "states": [ { "name": "O", "clip": "Loop",
        "behaviours": [ { "@type": "Note", "name": "O" } ] } ] } ] })");
    Write("Controller", R"({
        "layers": [ { "name": "Base", "behaviours": [ { "@type": "Note", "name": "M" } ], "states": [
            { "name": "A", "clip": "Loop", "behaviours": [ { "@type": "Note", "name": "A" } ],
              "transitions": [ { "to": "B", "exitTime": 0.2, "duration": 0.2 } ] },
            { "name": "B", "clip": "Loop", "behaviours": [ { "@type": "Note", "name": "B" } ],
              "transitions": [ { "to": "A", "exitTime": 0.2, "duration": 0.2 } ] } ] } ] })");
    auto& controller = application.GetAssets().Get<AnimatorController>("Controller");
    auto& other = application.GetAssets().Get<AnimatorController>("Other");
    const std::pair<const char*, std::function<void(Animator&)>> deeds[] = {
        {"rebinds", [](Animator& animator) { animator.Rebind(); }},
        {"rebinds and shows",
            [](Animator& animator) {
        animator.Rebind();
        Note::when.clear();
        animator.Update(0);
    }},
        {"plays another state", [](Animator& animator) { animator.Play("B"); }},
        {"takes another controller", [&](Animator& animator) { animator.controller(&other); }},
        {"takes its controller away", [](Animator& animator) { animator.controller(nullptr); }},
        {"ends the object", [](Animator& animator) { animator.Object().DestroyNow(); }},
        {"switches the object",
            [](Animator& animator) {
        animator.Object().activeSelf(false);
        animator.Object().activeSelf(true);
    }},
        {"throws", [](Animator&) { throw FormatException("bad"); }},
    };
    for (const char* when : {"A+", "A.", "A-", "B+", "B.", "B-", "M>", "M<"})
        for (const auto& [name, deed] : deeds) {
            SceneObject& object = application.ActiveScene().Add("object");
            object.AddComponent<Beacon>();
            auto& animator = object.AddComponent<Animator>();
            animator.controller(&controller);
            const Handle<SceneObject> living = &object;
            Note::when = when;
            Note::deed = [&, count = 0](Animator& self) mutable {
                if (++count < 3) deed(self);
            };
            calls.clear();
            for (int i = 0; i < 20; i++) application.RunFrame(0.05);
            if (living) living->DestroyNow();
            // Whoever is entered is left, and nobody is told before he is entered.
            std::set<std::string> inside;
            std::istringstream words(TakeCalls());
            for (std::string word; words >> word;) {
                const std::string who = word.substr(0, word.size() - 1);
                if (who.size() != 1) continue;
                if (strchr("+>", word.back()))
                    EXPECT_TRUE(inside.insert(who).second) << word << ": " << when << " " << name;
                else
                    EXPECT_TRUE(word.back() == '.' ? inside.contains(who) : inside.erase(who))
                        << word << ": " << when << " " << name;
            }
        }
}

TEST_F(AnimatorTest, DialogsComeAndGo) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    auto& group = root.AddComponent<CanvasGroup>();
    auto& animator = root.AddComponent<Animator>();
    animator.controller(&application.GetAssets().Get<AnimatorController>("Animations/Dialog"));
    application.RunFrame(0.1);
    EXPECT_EQ(group.alpha(), 0);
    EXPECT_FALSE(group.blocksPointer);
    animator.Set("isVisible", true);
    for (int i = 0; i < 3; i++) application.RunFrame(0.1);
    EXPECT_EQ(group.alpha(), 1);
    EXPECT_TRUE(group.blocksPointer);
    animator.Set("isVisible", false);
    animator.Set("isClosed", true);
    application.RunFrame(0.1);
    application.RunFrame(0.1);
    EXPECT_EQ(TakeCalls(), "");
    application.RunFrame(0.1);
    EXPECT_EQ(group.alpha(), 0);
    EXPECT_EQ(TakeCalls(), "closed ");
    EXPECT_TRUE(errors.empty());
}

TEST_F(AnimatorTest, ADialogThatTookLongToLoadStillArrives) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    auto& arrival = root.AddComponent<Arrival>();
    auto& animator = root.AddComponent<Animator>();
    animator.ignoresTimeScale = true;
    animator.controller(&application.GetAssets().Get<AnimatorController>("Animations/Dialog"));
    application.RunFrame(0.1);
    animator.Set("isVisible", true);
    application.RunFrame(1);
    EXPECT_TRUE(arrival.isUnderWay);
    for (int i = 0; i < 3; i++) application.RunFrame(0.1);
    EXPECT_FALSE(arrival.isUnderWay);
}

TEST_F(AnimatorTest, RigsTurnChainsTowardsTheirTarget) {
    SceneObject &spine = root.AddChild("spine"), &head = spine.AddChild("head"), &target = root.AddChild("target");
    target.transform.position({10, 0, 0});
    auto& rig = root.AddComponent<RigBuilder>();
    LookAtChain& chain = rig.layers.Emplace().chains.Emplace();
    chain.bones = {&spine, &head};
    chain.target = &target;
    for (const float weight : {0.5f, 1.0f, 0.0f}) {
        rig.layers[0].weight = weight;
        // It stays the same although nobody poses the bones anew.
        for (int i = 0; i < 3; i++) application.RunFrame(0.1);
        EXPECT_NEAR(spine.transform.rotation().EulerAngles().y, 45 * weight, 0.001f);
        EXPECT_NEAR(head.transform.rotation().EulerAngles().y, 90 * weight, 0.001f);
    }
    rig.layers[0].weight = 1;
    spine.transform.localEulerAngles({0, 90, 0});
    application.RunFrame(0.1);
    EXPECT_NEAR(spine.transform.rotation().EulerAngles().y, 90, 0.001f) << "posed right already";
    spine.transform.localEulerAngles({0, 270, 0});
    application.RunFrame(0.1);
    EXPECT_NEAR((head.transform.rotation() * Vector3{0, 0, 1}).x, 1, 1e-5f) << "straight back";
    rig.enabled(false);
    EXPECT_EQ(head.transform.localRotation(), Quaternion());
}

TEST_F(AnimatorTest, WhatIsNoNumberStopsNothingForGood) {
    WriteClip("Bright", 0, 1);
    Animator& animator = Animate(R"({ "parameters": [["go", "Trigger"]], "layers": [ { "name": "Base", "states": [
        { "name": "A", "transitions": [ { "to": "B", "when": [["go"]], "duration": 0.5 } ] },
        { "name": "B", "clip": "Bright" } ] } ] })");
    auto& animation = root.AddChild("child").AddComponent<Animation>();
    animation.clip = &application.GetAssets().Get<AnimationClip>("Bright");
    animation.Play();
    animator.Set("go", true);
    application.RunFrame(0.1);
    animator.speed = animation.speed = NAN;
    application.RunFrame(0.1);
    animator.speed = animation.speed = 1;
    for (int i = 0; i < 12; i++) application.RunFrame(0.1);
    EXPECT_EQ(animator.CurrentState().name, AnimatorName("B").hash);
    EXPECT_FALSE(animation.IsPlaying());
    animator.Play("B", 0, NAN);
    for (int i = 0; i < 12; i++) application.RunFrame(0.1);
    EXPECT_EQ(lamp.power, 1);
}

TEST_F(AnimatorTest, NoEventComesAfterTheEndOfTheObject) {
    WriteClip("Clip", 0, 1, R"(, "events": [[0.1, "End"], [0.1, "Ring"]])");
    Animate(R"({ "layers": [ { "name": "Base", "states": [ { "name": "A", "clip": "Clip" } ] } ] })");
    auto& animation = root.AddChild("child").AddComponent<Animation>();
    animation.clip = &application.GetAssets().Get<AnimationClip>("Clip");
    for (SceneObject* object : {&animation.Object(), &root}) {
        object->AddComponent<Ender>();
        object->AddComponent<Beacon>();
    }
    application.RunFrame(0.2);
    EXPECT_EQ(TakeCalls(), "");
}
