#include "Animation/Animator.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"
#include "UiExt/RectTransformExtensions.h"
#include "UiExt/TabSwitcher.h"
#include "Utils/Animation/AnimationDelayedStartDependsOnPosition.h"
#include "Utils/Animation/GameObjectActivitySwitcherOnAnimatorCallback.h"
#include "Utils/Animation/ParticleSystemOnAnimatorCallback.h"
#include "Utils/Animation/UnscaledTimeAnimation.h"
#include "Utils/Scene/ColorExt.h"
#include "Utils/Scene/GameObjectExtensions.h"
#include "Utils/Scene/InitPrefabSpawner.h"

#include <gtest/gtest.h>

using namespace Kvd;

namespace {

struct SceneHelpersTest : testing::Test {
    SceneHelpersTest() {
        Folders::SetCurrent({"", "", "", folder.Path()});
        input.screen.width = input.screen.height = 100;
    }
    Animation& AddAnimation(SceneObject& object, const char* length, bool loops) const {
        const std::string name = std::string("Clip") + length;
        Files::Write(
            folder / (name + ".json"), "{ \"length\": " + std::string(length) + (loops ? ", \"loops\": true }" : " }"));
        auto& animation = object.AddComponent<Animation>();
        animation.clip = &Application::Get().GetAssets().Get<AnimationClip>(name);
        animation.Play();
        return animation;
    }
    static String Names(const SceneObject& object) {
        List<String> names;
        for (const auto& child : object.Children()) names.Add(child->name);
        return String::Join(" ", names);
    }

    const Tests::TempFolder folder;
    Input input;
    Application application;
    SceneObject& root = application.ActiveScene().Add("root");
};

} // namespace

TEST_F(SceneHelpersTest, GroupsAreSwitchedByAnimations) {
    const Tests::ExpectedLog log{"indexedGroups is empty", "is out of range", "GameObject at such index is NULL"};
    SceneObject &first = root.AddChild("1"), &second = root.AddChild("2");
    auto& switcher = root.AddComponent<Kvd::Utils::GameObjectActivitySwitcherOnAnimatorCallback>();
    switcher.DisableGameObjectsCallback(0);
    switcher.indexedGroups.Emplace().gameObjects = {&first, nullptr, &second};
    switcher.indexedGroups.Emplace().gameObjects = nullptr;
    for (const int32_t index : {-1, 1, 2}) switcher.DisableGameObjectsCallback(index);
    EXPECT_TRUE(first.activeSelf());
    switcher.DisableGameObjectsCallback(0);
    EXPECT_FALSE(first.activeSelf() || second.activeSelf()) << "also behind one that is missing";
    switcher.EnableGameObjectsCallback(0);
    EXPECT_TRUE(first.activeSelf() && second.activeSelf());
}

TEST_F(SceneHelpersTest, RectanglesTakePixels) {
    auto& camera = root.AddComponent<Camera>();
    camera.isOrthographic = true; // ten units high, on a hundred pixels
    auto& rect = root.AddChild("rect").AddComponent<RectTransform>();
    rect.sizeDelta({2, 4});
    const Rect onScreen = EngineUI::GetScreenRect(rect, camera);
    EXPECT_FLOAT_EQ(onScreen.y, 30);
    EXPECT_FLOAT_EQ(onScreen.height, 40);
}

TEST_F(SceneHelpersTest, ParticlesArePlayedByAnimations) {
    const auto add = [&](const char* name) -> ParticleSystem& {
        return root.AddChild(name).AddComponent<ParticleSystem>();
    };
    root.activeSelf(false); // it wakes with all that it plays
    ParticleSystem &left = add("smoke"), &right = add("smoke"), &sparks = add("sparks");
    auto& player = root.AddComponent<Kvd::Utils::ParticleSystemOnAnimatorCallback>();
    player._particlesFX = {&left, nullptr, &right, &sparks};
    root.activeSelf(true);
    const auto countAfter = [&](const ParticleSystem& system) {
        application.RunFrame(0.1);
        return system.Particles().size();
    };
    player.PlayFX("smoke");
    player.PlayFX("rain");
    EXPECT_EQ(countAfter(left), 1);
    EXPECT_EQ(countAfter(right), 2);
    EXPECT_FALSE(sparks.isPlaying());
    player.StopAllFX();
    EXPECT_EQ(countAfter(left), 2) << "they live on";
    player.enabled(false);
    EXPECT_EQ(countAfter(left), 0);
}

TEST_F(SceneHelpersTest, AnimationsStartAsASweep) {
    struct Start {
        const char *length, *delay;
        float x;
        double expected; // the time at which it begins
    };
    for (const auto& [length, delay, x, expected] :
        {Start{"2", "0", 0, 6}, {"2", "0.5", 0, 6.5}, {"2", "0", 100, 7}, {"0", "0.5", 0, 5.8}}) {
        const String name = String("Delay") + delay;
        Files::Write(folder / (name + ".json").View(), "{ \"startDelay\": " + std::string(delay) + " }");
        const double start = application.GetTime().scaled;
        application.OpenScene("level");
        for (int i = 0; i < 53; i++) application.RunFrame(0.1);
        SceneObject& object = application.ActiveScene().Add("object");
        object.transform.position({x, 0, 0});
        const Animation& animation = AddAnimation(object, length, true);
        object.AddComponent<AnimationDelayedStartDependsOnPosition>().conf =
            &application.GetAssets().Get<AnimationDelayedStartDependsOnPositionConfig>(name);
        double begun = 0;
        for (int i = 0; i < 30 && begun == 0; i++) {
            application.RunFrame(0.1);
            if (animation.IsPlaying() || animation.time > 0) begun = application.GetTime().scaled - start;
        }
        EXPECT_NEAR(begun, expected, 0.11) << length << " " << delay << " " << x;
    }
}

TEST_F(SceneHelpersTest, AnimationsGoOnWhileTheGameStands) {
    Animation& animation = AddAnimation(root, "2", false);
    root.AddComponent<UnscaledTimeAnimation>();
    application.RunFrame(0.25);
    EXPECT_EQ(animation.time, 0.25) << "no faster in a running game";
    application.SetTimeScale(0);
    application.RunFrame(0.25);
    EXPECT_EQ(animation.time, 0.5);
    for (int i = 0; i < 6; i++) application.RunFrame(0.25);
    EXPECT_FALSE(animation.IsPlaying());
}

TEST_F(SceneHelpersTest, TreesAreSearchedAndCopiedByNames) {
    SceneObject &a = root.AddChild("A"), &hand = a.AddChild("Hand"), &target = application.ActiveScene().Add("target");
    root.AddChild("B").transform.localPosition({1, 2, 3});
    a.activeSelf(false);
    EXPECT_EQ(::Utils::FindTransform(root, "Hand"), &hand);
    EXPECT_EQ(::Utils::GetChildWithNameRecursively(root, "Hand"), nullptr);
    EXPECT_EQ(::Utils::FindTransformInChildren(root, "Hand"), &hand);
    EXPECT_EQ(::Utils::FindTransformInChildren(root, "A/Hand"), &hand);
    ::Utils::SetLayerRecursively(root, 7);
    EXPECT_EQ(root.Children()[1]->layer(), 7);
    EXPECT_EQ(a.layer(), 0) << "not the inactive ones";

    target.AddChild("A");
    target.AddChild("X");
    ::Utils::CopyHierarchy(target, root);
    ::Utils::RemoveOldHierarchy(target, root);
    EXPECT_EQ(Names(target), "A B");
    EXPECT_NE(target.FindChild("A/Hand"), nullptr);
    EXPECT_EQ(target.FindChild("B")->transform.localPosition(), (Vector3{1, 2, 3}));
}

TEST_F(SceneHelpersTest, OneSpawnerForEachName) {
    const SceneObject& prefab = application.ActiveScene().Add("prefab");
    const auto add = [&](const char* name) {
        auto object = std::make_unique<SceneObject>(name);
        object->AddComponent<InitPrefabSpawner>().prefabs = {&const_cast<SceneObject&>(prefab)};
        return Handle<SceneObject>(&application.ActiveScene().Add(std::move(object)));
    };
    const auto first = add("Services"), second = add("Services"), other = add("Others");
    application.RunFrame(0.1);
    EXPECT_FALSE(second);
    EXPECT_EQ(Names(*first), "prefab");
    EXPECT_EQ(Names(*other), "prefab");
    application.CloseScene(application.ActiveScene());
    EXPECT_TRUE(first) << "it outlives the scene";
}

TEST_F(SceneHelpersTest, TabsShowTheirObjects) {
    SceneObject &one = root.AddChild("1"), &two = root.AddChild("2"), &both = root.AddChild("both");
    SceneObject& tabs = root.AddChild("tabs");
    tabs.activeSelf(false);
    auto& switcher = tabs.AddComponent<TabSwitcher>();
    const auto add = [&](SceneObject& object) {
        SceneObject& child = tabs.AddChild("button");
        child.AddComponent<RectTransform>();
        Button& button = child.AddComponent<Button>();
        TabSwitcher::TabConfig& tab = switcher._tabs.Emplace();
        tab.button = &button;
        tab.gameObjects = {&object, &both};
        return &button;
    };
    add(one);
    const Button* second = add(two);
    tabs.activeSelf(true);
    EXPECT_TRUE(one.activeSelf());
    EXPECT_FALSE(two.activeSelf());
    second->clicked.OnNext();
    EXPECT_FALSE(one.activeSelf());
    EXPECT_TRUE(two.activeSelf() && both.activeSelf());
    tabs.activeSelf(false);
    two.activeSelf(false);
    second->clicked.OnNext();
    EXPECT_FALSE(two.activeSelf());
}

TEST(ColorExt, WritesTags) {
    EXPECT_EQ(ColorExt::ToColoredRichText({1, 0, 0, 0.5f}, "Hi"), "<color=#FF0000>Hi</color>");
    EXPECT_EQ(ColorExt::FromString("no colour"), (Color{0, 0, 0, 0}));
}
