#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace {

String calls;

struct Recorder : Component, IFixedUpdate, IUpdate, ILateUpdate {
    explicit Recorder(String name) : name(std::move(name)) {}

    String name;
    std::function<void()> onUpdate;

    void Note(std::string_view call) { calls = calls + name + call + " "; }
    void Awake() override { Note("wake"); }
    void OnEnable() override { Note("on"); }
    void Start() override { Note("start"); }
    void FixedUpdate() override { Note("fixed"); }
    void Update() override {
        Note("update");
        if (onUpdate) onUpdate();
    }
    void LateUpdate() override { Note("late"); }
    void OnDisable() override { Note("off"); }
    void OnDestroy() override { Note("end"); }
};

class SceneTest : public testing::Test {
protected:
    Application application;

    SceneTest() { calls = ""; }

    String Calls() { return std::exchange(calls, "").Trim(); }
};

} // namespace

TEST_F(SceneTest, ComponentsLiveThroughTheirCallsInOrder) {
    SceneObject& parent = application.ActiveScene().Add("parent");
    parent.activeSelf(false);
    SceneObject& child = parent.AddChild("child");
    parent.AddComponent<Recorder>("a");
    child.AddComponent<Recorder>("b").enabled(false);
    application.RunFrame(0.01);
    EXPECT_EQ(Calls(), "");

    parent.activeSelf(true);
    EXPECT_EQ(Calls(), "awake bwake aon") << "everybody wakes first";
    application.RunFrame(0.025);
    EXPECT_EQ(Calls(), "astart afixed aupdate alate");

    child.GetComponent<Recorder>()->enabled(true);
    parent.activeSelf(false);
    parent.activeSelf(true);
    EXPECT_EQ(Calls(), "bon aoff boff aon bon");
    parent.Destroy();
    EXPECT_EQ(parent.Parent(), nullptr);
    const Handle<Recorder> recorder = child.GetComponent<Recorder>();
    application.RunFrame(0.001);
    EXPECT_EQ(Calls(), "bstart aupdate bupdate alate blate aoff boff aend bend");
    EXPECT_FALSE(recorder);
}

TEST_F(SceneTest, AnErrorStopsNobodyElse) {
    std::vector<String> errors;
    const auto before =
        SetUnhandledErrorHandler([&](const std::exception_ptr& error) { errors.push_back(ErrorText(error)); });
    SceneObject& object = application.ActiveScene().Add("object");
    object.AddComponent<Recorder>("a").onUpdate = [] { throw FormatException("bad"); };
    object.AddComponent<Recorder>("b");
    application.RunFrame(0.001);
    EXPECT_EQ(Calls(), "awake aon bwake bon astart bstart aupdate bupdate alate blate");
    EXPECT_EQ(errors.size(), 1u);
    SetUnhandledErrorHandler(before);
}

TEST_F(SceneTest, DestroysAComponentAtTheEndOfTheFrame) {
    SceneObject& object = application.ActiveScene().Add("object");
    Recorder& recorder = object.AddComponent<Recorder>("a");
    recorder.Destroy();
    recorder.Destroy();
    application.RunFrame(0.001);
    EXPECT_TRUE(object.Components().empty());
    EXPECT_EQ(Calls(), "awake aon astart aupdate alate aoff aend");
}

TEST_F(SceneTest, KeepsThePlaceInTheWorldWhenTheParentChanges) {
    SceneObject& parent = application.ActiveScene().Add("parent");
    SceneObject& object = application.ActiveScene().Add("object");
    parent.transform.localPosition({1, 2, 3});
    parent.transform.localRotation(Quaternion::Euler({0, 90, 0}));
    parent.transform.localScale({2, 2, 2});
    object.transform.position({5, 0, 0});
    const uint32_t version = object.transform.Version();

    object.SetParent(&parent);
    EXPECT_LT(Distance(object.transform.position(), {5, 0, 0}), 1e-5f);
    EXPECT_LT(Distance(object.transform.localPosition(), {1.5f, -1, 2}), 1e-5f);
    EXPECT_LT(Distance(object.transform.localScale(), {0.5f, 0.5f, 0.5f}), 1e-5f);
    EXPECT_NE(object.transform.Version(), version);

    object.SetParent(nullptr, false);
    EXPECT_LT(Distance(object.transform.position(), {1.5f, -1, 2}), 1e-5f);
    parent.SetParent(&object);
    EXPECT_THROW(object.SetParent(&parent), ArgumentException);
}

TEST_F(SceneTest, FollowsAComponentThatDecidesOnThePlace) {
    // Stands at a part of the parent's width.
    struct Part : Component, IPlacement {
        float width = 0, part = 0, offset = 0;
        int moves = 0;

        float Anchor() const {
            const Part* parent = Object().Parent() ? Object().Parent()->GetComponent<Part>() : nullptr;
            return parent ? parent->width * part : 0;
        }
        Vector3 localPosition() const override { return {Anchor() + offset, 0, 0}; }
        void localPosition(Vector3 value) override { offset = value.x - Anchor(); }
        void Moved() override { moves++; }
        void SetWidth(float value) {
            width = value;
            Object().transform.MarkChanged();
        }
    };
    SceneObject &screen = application.ActiveScene().Add("screen"), &button = screen.AddChild("button");
    screen.AddComponent<Part>().SetWidth(100);
    Part& part = button.AddComponent<Part>();
    part.part = 0.5f;
    button.transform.position({60, 0, 0});
    EXPECT_EQ(part.offset, 10);
    const uint32_t version = button.transform.Version();
    part.moves = 0;
    screen.GetComponent<Part>()->SetWidth(150);
    screen.GetComponent<Part>()->SetWidth(200);
    EXPECT_EQ(part.moves, 1) << "nobody has asked in between";
    EXPECT_EQ(button.transform.position().x, 110);
    EXPECT_NE(button.transform.Version(), version);
}

TEST_F(SceneTest, TellsOfChangesInTheTree) {
    struct Listener : Component, IHierarchyChanged {
        void ParentChanged() override { calls = calls + Object().name + " moved "; }
        void ChildrenChanged() override { calls = calls + Object().name + " children "; }
    };
    SceneObject& root = application.ActiveScene().Add("root");
    SceneObject &a = root.AddChild("a"), &b = root.AddChild("b"), &c = root.AddChild("c"), &d = c.AddChild("d");
    for (SceneObject* object : {&a, &b, &c, &d}) object->AddComponent<Listener>();
    c.SetParent(&a);
    EXPECT_EQ(Calls(), "c moved d moved a children");
    c.SetParent(&b);
    EXPECT_EQ(Calls(), "c moved d moved a children b children");
    b.AddChild("e").siblingIndex(0);
    EXPECT_EQ(Calls(), "b children b children");
    b.Children()[0]->DestroyNow();
    EXPECT_EQ(Calls(), "b children");
    a.activeSelf(false);
    c.SetParent(&a);
    EXPECT_EQ(Calls(), "b children");
}

TEST_F(SceneTest, FindsObjectsAndComponentsInOrder) {
    SceneObject& root = application.ActiveScene().Add("root");
    SceneObject &first = root.AddChild("first"), &second = root.AddChild("second"), &deep = first.AddChild("deep");
    deep.AddComponent<Recorder>("a");
    second.AddComponent<Recorder>("b");
    second.activeSelf(false);
    EXPECT_EQ(deep.Path(), "root/first/deep");
    EXPECT_EQ(root.FindChild("first/deep"), &deep);
    EXPECT_EQ(root.FindChild("first/none"), nullptr);
    EXPECT_EQ(root.GetComponentsInChildren<IUpdate>().size(), 1u);
    EXPECT_EQ(root.GetComponentsInChildren<IUpdate>(true).size(), 2u);
    EXPECT_EQ(application.FindComponents<IUpdate>(), root.GetComponentsInChildren<IUpdate>());
    EXPECT_EQ(ToText(root), "root (SceneObject)");
    EXPECT_EQ(ToText(*deep.GetComponent<Recorder>()), "deep (Recorder)");
    EXPECT_EQ(deep.GetComponentInParents<Recorder>()->name, "a");
    EXPECT_EQ(first.GetComponentInParents<Recorder>(), nullptr);
    second.siblingIndex(0);
    EXPECT_EQ(first.siblingIndex(), 1);
    second.siblingIndex(9);
    EXPECT_EQ(second.siblingIndex(), 1);
}

TEST_F(SceneTest, ClosesScenesButNotWhatLasts) {
    Scene& menu = application.OpenScene("Menu");
    menu.Add("button").AddComponent<Recorder>("a");
    application.LastingScene().Add("music").AddComponent<Recorder>("b");
    Calls();
    application.CloseScene(menu);
    EXPECT_EQ(Calls(), "aoff aend");
    EXPECT_EQ(application.ActiveScene().name, "Main");
    EXPECT_THROW(application.CloseScene(application.LastingScene()), ArgumentException);
}
