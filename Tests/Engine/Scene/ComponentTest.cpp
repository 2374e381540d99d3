#include "Scene/Application.h"
#include "Text/ToText.h"

#include <gtest/gtest.h>

#include <regex>

namespace {

// Notes each of its calls by a letter, and does something in one of them.
struct Meddler : Component, IUpdate {
    using Deed = std::function<void(Meddler&)>;

    std::shared_ptr<std::string> calls = std::make_shared<std::string>();
    char when = 0;
    Deed deed;

    void Note(char call) {
        *calls += call;
        if (call == when) deed(*this);
    }
    void Awake() override { Note('A'); }
    void OnEnable() override { Note('E'); }
    void Start() override { Note('S'); }
    void Update() override { Note('U'); }
    void OnDisable() override { Note('D'); }
    void OnDestroy() override { Note('X'); }

    Async<> Wait(Async<> wait) {
        co_await wait;
        Note('!');
    }
};

struct ComponentTest : testing::Test {
    Application application;
    SceneObject& object = application.ActiveScene().Add("object");
};

} // namespace

TEST(Component, AnyCallMayEndOrChangeAnything) {
    const std::pair<const char*, Meddler::Deed> deeds[] = {
        {"ends itself", [](Meddler& self) { self.Destroy(); }},
        {"ends its object", [](Meddler& self) { self.Object().DestroyNow(); }},
        {"ends the parent", [](Meddler& self) { self.Object().Parent()->DestroyNow(); }},
        {"ends all others",
            [](Meddler& self) {
        for (const char* other : {"0", "2"})
            if (SceneObject* found = self.Object().Parent()->FindChild(other)) found->DestroyNow();
    }},
        {"closes the scene", [](Meddler&) { Application::Get().CloseScene(Application::Get().ActiveScene()); }},
        {"switches itself", [](Meddler& self) { self.enabled(!self.enabled()); }},
        {"switches its object", [](Meddler& self) { self.Object().activeSelf(!self.Object().activeSelf()); }},
        {"moves away", [](Meddler& self) { self.Object().MoveTo(Application::Get().LastingScene()); }},
        {"brings others in",
            [](Meddler& self) {
        for (int i = 0; i < 9; i++) {
            self.Object().AddComponent<Meddler>();
            self.Object().Parent()->AddChild("new").AddComponent<Meddler>();
            Application::Get().OpenScene("new").Add("new").AddComponent<Meddler>();
        }
    }},
        {"starts a task", [](Meddler& self) { self.Wait(Application::Get().Delay(1000)).Detach(); }},
        {"throws", [](Meddler&) { throw FormatException("bad"); }},
    };
    const auto before = SetUnhandledErrorHandler([](const std::exception_ptr&) {});
    const std::regex inOrder("(A(ED)*(ESU*D(EU*D)*)?X)?");
    for (const char when : std::string("AESUDX"))
        for (const auto& [name, deed] : deeds) {
            std::vector<std::shared_ptr<std::string>> calls;
            {
                Application application;
                SceneObject& parent = application.ActiveScene().Add("parent");
                for (int i = 0; i < 3; i++) {
                    SceneObject& child = parent.AddChild(ToText(i));
                    child.activeSelf(false);
                    auto& meddler = child.AddComponent<Meddler>();
                    if (i == 1) std::tie(meddler.when, meddler.deed) = std::tie(when, deed);
                    calls.push_back(meddler.calls);
                }
                for (size_t i = 0; i < parent.Children().size(); i++) parent.Children()[i]->activeSelf(true);
                for (int i = 0; i < 3; i++) application.RunFrame(0.01);
            }
            for (const auto& own : calls)
                EXPECT_TRUE(std::regex_match(*own, inOrder)) << *own << ": one " << name << " in " << when;
        }
    SetUnhandledErrorHandler(before);
}

TEST_F(ComponentTest, TasksStopWithIt) {
    auto& component = object.AddComponent<Meddler>();
    const Completion<> never;
    const Async<> delay = component.Wait(application.Delay(0.5, component.WhileActive())),
                  other = component.Wait(never.Task());
    object.activeSelf(false);
    EXPECT_TRUE(delay.IsCanceled());
    EXPECT_TRUE(component.WhileActive().IsCancellationRequested());
    EXPECT_FALSE(other.IsCompleted());
    object.DestroyNow();
    EXPECT_TRUE(other.IsCanceled());
    EXPECT_EQ(*component.calls, "AEDX");

    auto& awaking = application.ActiveScene().Add("awaking").AddChild("child");
    awaking.activeSelf(false);
    auto& early = awaking.AddComponent<Meddler>();
    early.when = 'A';
    early.deed = [](Meddler& self) { self.Wait(Application::Get().NextFrame(self.WhileActive())).Detach(); };
    awaking.activeSelf(true);
    application.RunFrame(0.01);
    EXPECT_EQ(*early.calls, "AESU!") << "a task that Awake starts lives on";
}

TEST_F(ComponentTest, MaySaveAChildFromTheEndOfItsObject) {
    SceneObject& pool = application.ActiveScene().Add("pool");
    SceneObject& child = object.AddChild("child");
    const auto calls = child.AddComponent<Meddler>().calls;
    auto& saver = object.AddComponent<Meddler>();
    saver.when = 'X';
    saver.deed = [&](Meddler& self) {
        child.SetParent(&pool);
        EXPECT_THROW(pool.SetParent(&self.Object()), ObjectDisposedException) << "it would end unnoticed";
    };
    const Handle<SceneObject> gone = &object, saved = &child;
    object.Destroy();
    EXPECT_TRUE(gone) << "until the end of the frame";
    application.RunFrame(0.01);
    EXPECT_FALSE(gone);
    EXPECT_EQ(saved->Parent(), &pool);
    EXPECT_TRUE(saved->IsActive());
    EXPECT_EQ(*calls, "AESUDE");
}

TEST_F(ComponentTest, IsFoundAsWhatItIs) {
    struct Other : Component, ILateUpdate, IUpdate {
        void LateUpdate() override {}
        void Update() override {}
    };
    auto& first = object.AddComponent<Meddler>();
    auto& second = object.AddComponent<Other>();
    EXPECT_EQ(object.GetComponent<IUpdate>(), &first);
    EXPECT_EQ(object.GetComponent<ILateUpdate>(), &second);
    EXPECT_EQ(second.As<IUpdate>(), &second);
    EXPECT_EQ(object.GetComponent<IFixedUpdate>(), nullptr);
    EXPECT_EQ(&object.RequireComponent<ILateUpdate>(), &second);
    try {
        object.RequireComponent<IFixedUpdate>();
        ADD_FAILURE();
    } catch (const InvalidDataException& error) {
        EXPECT_EQ(error.Message(), object.Path() + " has no IFixedUpdate.");
    }
}
