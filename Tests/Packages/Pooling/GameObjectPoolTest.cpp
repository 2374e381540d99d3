#include "Files/Folders.h"
#include "Pooling/GameObjectPoolAsset.h"
#include "Pooling/PoolProfilerController.h"
#include "Scene/Application.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

using namespace Kvd::Pooling;

namespace Sample {

struct Receiver final : Component, IPoolCallbackReceiver {
    static inline std::string calls;
    static inline bool fails = false;

    void OnRetain() override { calls += "+" + std::string(Object().name); }
    void OnRelease() override {
        calls += "-" + std::string(Object().name);
        if (fails) throw FormatException("release");
    }
};
DESCRIBED(Receiver)
DESCRIBE(Receiver, BASE(Component))

} // namespace Sample

namespace {

struct GameObjectPoolTest : testing::Test {
    Application application;
    GameObjectPool pool;
    SceneObject card{"card"}, badge{"badge"}, star{"star"};
    SceneObject& list = application.ActiveScene().Add("list");

    GameObjectPoolTest() {
        card.transform.localPosition({1, 2, 3});
        card.AddComponent<Sample::Receiver>();
        card.AddChild("icon").AddComponent<Sample::Receiver>();
        Sample::Receiver::calls.clear();
    }

    static void Needs(SceneObject& prefab, SceneObject* needed, int32_t count) {
        prefab.AddComponent<PreloadingDependencies>()._items.Add({needed, count});
    }
    // "card: 1 active, 0 loaded, 1 spawned, 0 preLoaded"
    std::string Statistics() const {
        std::string text;
        for (const PrefabUsageStatistics& bag : pool.GetStatistics())
            text += std::string(bag.prefabName) + ' ' + std::to_string(bag.active) + std::to_string(bag.loaded) +
                    std::to_string(bag.spawned) + std::to_string(bag.preLoaded) + ' ';
        return text;
    }
    template<class E, class F> static String MessageOf(F call) {
        try {
            call();
        } catch (const E& error) {
            return error.Message();
        }
        return nullptr;
    }
};

} // namespace

TEST_F(GameObjectPoolTest, GivesBackWhatWasReleasedLast) {
    EXPECT_EQ(pool.TryGetInstance(&card, &list), nullptr);
    SceneObject &a = pool.GetInstance(&card, &list), &b = pool.GetInstance(&card, &list);
    EXPECT_EQ(a.Parent(), &list);
    EXPECT_TRUE(a.IsActive());
    EXPECT_EQ(pool.GetInstancesCount(card), 2);
    EXPECT_EQ(pool.GetInstancesCount(badge), 0);
    b.transform.localPosition({});
    pool.Release(&a);
    pool.Release(&b);
    EXPECT_FALSE(b.IsActive());
    EXPECT_EQ(pool.TryGetInstance(&card, nullptr), &b);
    EXPECT_EQ(b.GetScene(), &application.ActiveScene());
    EXPECT_EQ(b.transform.localPosition(), card.transform.localPosition());
    EXPECT_EQ(Statistics(), "card 1120 ");
}

TEST_F(GameObjectPoolTest, RefusesWhatIsNotItsOwn) {
    SceneObject& own = pool.GetInstance(&card, &list);
    pool.Release(&own);
    EXPECT_EQ(MessageOf<ArgumentException>([&] { pool.Release(&own); }), "Object `card` doesn't belong to the pool");
    EXPECT_EQ(MessageOf<ArgumentNullException>([&] { pool.Release(nullptr); }), "Released object cannot be Null.");
    EXPECT_EQ(MessageOf<ArgumentNullException>([&] { pool.GetInstance(nullptr, &list); }), "Prefab cannot be Null.");
    pool.Dispose();
    pool.Dispose();
    EXPECT_EQ(
        MessageOf<ObjectDisposedException>([&] { pool.GetInstance(&card, &list); }), "GameObject pool is disposed.");
    EXPECT_THROW(pool.GetInstanceAsync(&card, &list).Result(), ObjectDisposedException);
}

TEST_F(GameObjectPoolTest, TellsTheObjectsComponents) {
    SceneObject& instance = pool.GetInstance(&card, &list);
    pool.Release(&instance);
    EXPECT_EQ(std::exchange(Sample::Receiver::calls, ""), "+card-card");

    pool.callbackMode = PoolCallbackMode::FullHierarchy;
    pool.GetInstance(&card, &list);
    instance.FindChild("icon")->activeSelf(false);
    pool.Release(&instance);
    EXPECT_EQ(std::exchange(Sample::Receiver::calls, ""), "+card+icon-card");

    pool.callbackMode = PoolCallbackMode::None;
    pool.GetInstance(&card, &list);
    EXPECT_EQ(Sample::Receiver::calls, "");
}

TEST_F(GameObjectPoolTest, AnErrorOfAComponentDoesNotKeepTheObjectFromGoingBack) {
    SceneObject& instance = pool.GetInstance(&card, &list);
    Sample::Receiver::fails = true;
    EXPECT_THROW(pool.Release(&instance), FormatException);
    Sample::Receiver::fails = false;
    EXPECT_EQ(pool.TryGetInstance(&card, &list), &instance);
}

TEST_F(GameObjectPoolTest, CanBeUsedByThoseWhoAreToldOfAnObject) {
    struct Watcher final : Component, IHierarchyChanged {
        void ChildrenChanged() override { changed(); }

        std::function<void()> changed;
    };
    auto& watcher = list.AddComponent<Watcher>();
    watcher.changed = [&] { pool.Clear(); };
    SceneObject& first = pool.GetInstance(&card, &list);
    pool.Release(&first);
    EXPECT_EQ(&pool.GetInstance(&card, &list), &first);
    pool.Release(&first);

    pool.PreloadAsync(&card, 2).Result();
    SceneObject* other = nullptr;
    watcher.changed = [&] {
        if (list.Children().size() == 1) other = pool.TryGetInstance(&card, &list);
    };
    EXPECT_NE(&pool.GetInstance(&card, &list), other);
    EXPECT_EQ(pool.GetInstancesCount(card), 2);
}

TEST_F(GameObjectPoolTest, ClearLeavesWhatIsInUse) {
    SceneObject &used = pool.GetInstance(&card, &list), &idle = pool.GetInstance(&card, &list);
    pool.Release(&pool.GetInstance(&badge, &list));
    pool.Release(&idle);
    const Handle<SceneObject> gone = &idle;
    pool.Clear();
    application.RunFrame(0.01);
    EXPECT_FALSE(gone);
    EXPECT_EQ(Statistics(), "card 1001 ");
    pool.Release(&used);
    EXPECT_EQ(Statistics(), "card 0101 ");
    // Whatever others destroy is not given out.
    used.DestroyNow();
    EXPECT_EQ(pool.TryGetInstance(&card, &list), nullptr);
}

TEST_F(GameObjectPoolTest, PreloadsWhatTemplatesNeed) {
    const Tests::ExpectedLog log{"Prefab dependency for badge is not assigned"};
    Needs(card, &badge, 2);
    Needs(badge, nullptr, 1);
    pool.PreloadAsync(&card, 3).Result();
    EXPECT_EQ(Statistics(), "card 0303 badge 0606 ");
    EXPECT_FALSE(pool.TryGetInstance(&card, &list)->Children().empty());

    // A group asks for what one copy needs, and for nothing when the template itself is there.
    pool.Clear();
    PreloadingGroup group;
    group.entries = {{&card, 4}, {}, {&card, 2}};
    pool.PreloadAsync(&group).Result();
    EXPECT_EQ(Statistics(), "card 1405 badge 0202 ");
}

TEST_F(GameObjectPoolTest, ATemplateThatNeedsItselfIsFound) {
    const Tests::ExpectedLog log{"Recursive dependency"};
    Needs(card, &badge, 1);
    Needs(badge, &card, 1);
    EXPECT_EQ(MessageOf<Exception>([&] { pool.PreloadAsync(&card, 1).Result(); }),
        "Circular dependency 'card' for 'card' prefab is detected.");
    PreloadingGroup group;
    group.entries = {{&card, 1}};
    pool.PreloadAsync(&group).Result();
    EXPECT_EQ(Statistics(), "card 0101 badge 0101 ");
}

TEST_F(GameObjectPoolTest, MakesCopiesForThoseWhoCanWait) {
    const auto one = pool.GetInstanceAsync(&badge, &list);
    EXPECT_EQ(one.Result()->Parent(), &list);
    pool.Release(one.Result().Get());
    EXPECT_EQ(pool.GetInstanceAsync(&badge, nullptr).Result(), one.Result());
}

TEST_F(GameObjectPoolTest, KeepsNothingThatStandsBelowWhatGoesBack) {
    SceneObject &body = pool.GetInstance(&card, &list), &flame = pool.GetInstance(&badge, &body);
    pool.Release(&body);
    EXPECT_FALSE(pool.GetInstance(&card, &list).FindChild("badge"));
    EXPECT_FALSE(flame.IsActive());
    pool.Release(&flame);
    EXPECT_EQ(pool.TryGetInstance(&badge, &list), &flame);
}

TEST_F(GameObjectPoolTest, TakesBackPiecesThatHaveComeOff) {
    Scene& room = application.OpenScene("room");
    SceneObject& instance = pool.GetInstance(&card, nullptr);
    SceneObject& icon = *instance.FindChild("icon");
    icon.SetParent(nullptr);
    pool.Release(&instance);
    application.CloseScene(room);
    EXPECT_EQ(pool.TryGetInstance(&card, &list)->FindChild("icon"), &icon);
}

TEST_F(GameObjectPoolTest, NeverReusesADestroyedInstance) {
    const Handle<SceneObject> doomed = &pool.GetInstance(&card, &list);
    doomed->Destroy();
    pool.Release(doomed.Get());
    EXPECT_EQ(pool.TryGetInstance(&card, &list), nullptr) << "already in the frame of its destruction";
    application.RunFrame(0.01);
    EXPECT_EQ(pool.TryGetInstance(&card, &list), nullptr);
}

TEST_F(GameObjectPoolTest, ACancelledPreloadKeepsItsCopies) {
    CancellationSource source;
    const Async<> preloading = pool.PreloadAsync(&card, 5000, source.Token());
    source.Cancel();
    application.RunFrame(0.01);
    EXPECT_TRUE(preloading.IsCanceled());
    EXPECT_TRUE(pool.PreloadAsync(&card, 1, source.Token()).IsCanceled()) << "even when nothing is missing";
    EXPECT_NE(pool.TryGetInstance(&card, &list), nullptr);
}

TEST_F(GameObjectPoolTest, WhatEndsAfterTheDisposalLeavesNothing) {
    for (int i = 0; i < 200; i++) badge.AddChild("part");
    PreloadingGroup group;
    group.entries = {{&badge, 5}};
    const Async<> preloading = pool.PreloadAsync(&group);
    EXPECT_FALSE(preloading.IsCompleted());
    pool.Dispose();
    EXPECT_TRUE(preloading.IsCanceled());
    application.RunFrame(0.01);
    EXPECT_TRUE(application.LastingScene().Roots().empty());
}

TEST(GameObjectPool, TakesBackWhatIsReleasedWhileTheProgramEnds) {
    struct Owner final : Component {
        void OnDestroy() override { pool->Release(instance); }

        GameObjectPool* pool;
        SceneObject* instance;
    };
    std::string errors;
    const auto before = SetUnhandledErrorHandler([&](auto& error) { errors += ErrorText(error); });
    std::optional<GameObjectPool> pool;
    {
        Application application;
        pool.emplace();
        const SceneObject card{"card"};
        for (Scene* scene : {&application.LastingScene(), &application.ActiveScene()}) {
            auto& owner = scene->Add("owner").AddComponent<Owner>();
            owner.pool = &*pool;
            owner.instance = &pool->GetInstance(&card, &owner.Object());
        }
    }
    pool.reset();
    SetUnhandledErrorHandler(before);
    EXPECT_EQ(errors, "");
}

TEST_F(GameObjectPoolTest, ContentHasGroupsAndPools) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), folder.Path()});
    Files::Write(folder / "Card.json", R"({ "name": "Card" })");
    Files::Write(folder / "Group.json", R"({ "Card": 12 })");
    Files::Write(folder / "Pool.json", R"({ "@type": "StandardGameObjectPoolAsset" })");
    const auto& group = application.GetAssets().Get<PreloadingGroup>("Group");
    ASSERT_EQ(group.entries.Count(), 1);
    EXPECT_EQ(group.entries[0]._prefab->name, "Card");
    EXPECT_EQ(group.entries[0]._count, 12);

    auto& keeping = application.GetAssets().Get<GameObjectPoolAsset>("Pool");
    EXPECT_THROW(keeping.Release(&list), InvalidOperationException);
    SceneObject& kept = keeping.GetInstance(&card, &list);
    keeping.Release(&kept);
    EXPECT_EQ(keeping.TryGetInstance(&card, &list), &kept);

    // Where there is no pool, everything works as without one.
    auto& none = application.GetAssets().Get<GameObjectPoolAsset>(nullptr);
    const Handle<SceneObject> gone = &none.GetInstance(&card, &list);
    none.Release(gone.Get());
    application.RunFrame(0.01);
    EXPECT_FALSE(gone);
}

TEST_F(GameObjectPoolTest, AProfilerSeesEachFrame) {
    auto own = std::make_shared<GameObjectPool>();
    std::vector<PooledInstanceFrameMetaData> seen;
    PoolProfilerController controller([&](auto records) { seen.assign(records.begin(), records.end()); });
    controller.Register(own);
    card.name = std::string(200, 'x');
    own->GetInstance(&card, &list);
    own->Release(&own->GetInstance(&badge, &list));
    application.RunFrame(0.01);
    ASSERT_EQ(seen.size(), 2);
    EXPECT_EQ(seen[0].active, 1);
    EXPECT_EQ(std::u16string_view(seen[0].prefabName, 128), std::u16string(128, 'x'));
    EXPECT_EQ(seen[1].loaded, 1);
    EXPECT_EQ(std::u16string_view(seen[1].prefabName), u"badge");
    EXPECT_EQ(controller.Stats().totalSpawned, 2);

    seen.clear();
    controller.Unregister(own);
    application.RunFrame(0.01);
    EXPECT_TRUE(seen.empty());
}
