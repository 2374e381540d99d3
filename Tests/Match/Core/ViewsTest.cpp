#include "Core/Components/Views.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Vfx.h"
#include "Core/MatchSystem.h"
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/BindViewSystem.h"
#include "Core/Views/IView.h"
#include "Pooling/GameObjectPool.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

using namespace Kvd::Game::View;

namespace Sample {

// Writes down what it is told.
struct SampleView final : Component, IView, ILinkedView, IDeactivateAsyncView {
    static inline std::string calls;
    static inline std::optional<Completion<>> leaving;

    Entity shown;

    void contexts(Contexts* contexts) override { calls += contexts ? "" : "- "; }
    void viewEntity(ViewEntity) override {}
    void entity(Entity entity) override { shown = entity; }
    void Activate() override { calls += shown ? "activate " : "unlinked "; }
    void PostActivate() override { calls += "post "; }
    void Draw() override { calls += "draw "; }
    void Deactivate() override { calls += "deactivate "; }
    Async<> DeactivateAsync() override {
        calls += shown ? "linked " : "leave ";
        if (leaving) co_await leaving->Task();
    }
};
DESCRIBED(SampleView)
DESCRIBE(SampleView, BASE(Component))

} // namespace Sample

namespace {

// Hands out copies when the test says so.
struct SlowPool final : Kvd::Pooling::IAsyncGameObjectPool {
    Kvd::Pooling::GameObjectPool pool;
    std::optional<Completion<>> loading;

    Async<Handle<SceneObject>> GetInstanceAsync(Handle<const SceneObject> prefab, Handle<SceneObject> parent) override {
        if (loading) co_await loading->Task();
        co_return &pool.GetInstance(prefab, parent.Get());
    }
    SceneObject& GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override {
        return pool.GetInstance(prefab, parent);
    }
    SceneObject* TryGetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override {
        return pool.TryGetInstance(prefab, parent);
    }
    void Release(SceneObject* instance) override { pool.Release(instance); }
    void Clear() override { pool.Clear(); }
    void Dispose() override { pool.Dispose(); }
    int32_t GetInstancesCount(const SceneObject& prefab) const override { return pool.GetInstancesCount(prefab); }
    Async<> PreloadAsync(Handle<const SceneObject>, int32_t, CancellationToken) override { co_return; }
    Async<> PreloadAsync(Handle<const Kvd::Pooling::PreloadingGroup>, CancellationToken) override { co_return; }
};

struct BindSampleViewSystem final : BindViewSystem<GameContext> {
    explicit BindSampleViewSystem(Contexts& contexts)
        : BindViewSystem(contexts, contexts.game.GetGroup<AllOf<TransformComponent>>()) {}

    // Of the template that the entity names.
    Async<Handle<SceneObject>> FindPrefab(GameEntity entity, CancellationToken) override {
        co_return entity.Get<TransformComponent>().transform;
    }
    bool IsVisible(GameEntity entity) override { return !entity.Has<ToDeleteComponent>(); }
    Handle<SceneObject> FindParent() override { return parent; }

    Handle<SceneObject> parent;
};

struct ViewsTest : testing::Test {
    ViewsTest() {
        contexts.view.pool = pool;
        for (SceneObject* prefab : {&card, &badge}) prefab->AddComponent<Sample::SampleView>();
        Sample::SampleView::calls.clear();
        Sample::SampleView::leaving.reset();
    }

    // What the copies were told in a pass.
    std::string Pass() {
        Sample::SampleView::calls.clear();
        binding.Execute();
        views->Execute();
        return Sample::SampleView::calls;
    }
    int Shown(const SceneObject& prefab) const { return pool->GetInstancesCount(prefab); }
    GameEntity Add(SceneObject& prefab) {
        const GameEntity entity = contexts.game.CreateEntity();
        entity.Add<TransformComponent>(&prefab);
        return entity;
    }

    Application application;
    SceneObject card{"card"}, badge{"badge"};
    std::shared_ptr<SlowPool> pool = std::make_shared<SlowPool>();
    Contexts contexts;
    BindSampleViewSystem binding{contexts};
    std::shared_ptr<System> views = MatchSystemEntry::Find("ViewSystems")->make(contexts);
};

} // namespace

TEST_F(ViewsTest, AnEntityIsSeenAsLongAsItsConditionHolds) {
    SceneObject& list = application.ActiveScene().Add("list");
    binding.parent = &list;
    const GameEntity entity = Add(card);
    EXPECT_EQ(Pass(), "activate post draw ");
    EXPECT_EQ(Pass(), "draw ");
    ASSERT_EQ(list.Children().size(), 1);

    Sample::SampleView::leaving.emplace();
    entity.Set<ToDeleteComponent>(true);
    EXPECT_EQ(Pass(), "leave ");
    EXPECT_EQ(Pass(), "");
    EXPECT_EQ(Shown(card), 1);
    Sample::SampleView::leaving->SetResult();
    EXPECT_EQ(Pass(), "deactivate - ");
    EXPECT_EQ(Shown(card), 0);

    entity.Set<ToDeleteComponent>(false);
    EXPECT_EQ(Pass(), "activate post draw ");
    Sample::SampleView::leaving.reset();
    entity.Destroy();
    EXPECT_EQ(Pass(), "leave deactivate - ");
    EXPECT_EQ(Shown(card), 0);
    EXPECT_EQ(contexts.view.Entities().Count(), 0);
}

TEST_F(ViewsTest, AnotherTemplateTakesThePlaceOfTheFirst) {
    const GameEntity entity = Add(card);
    Pass();
    entity.Replace<TransformComponent>(&card);
    EXPECT_EQ(Pass(), "draw ");
    entity.Replace<TransformComponent>(&badge);
    EXPECT_EQ(Pass(), "leave deactivate - activate post draw ");
    EXPECT_EQ(Shown(card), 0);
    EXPECT_EQ(Shown(badge), 1);
}

TEST_F(ViewsTest, ACopyThatComesTooLateGoesBack) {
    const std::function<void(GameEntity)> ends[] = {
        [](GameEntity entity) { entity.Destroy(); },
        [](GameEntity entity) { entity.Set<ToDeleteComponent>(true); },
        [](GameEntity entity) { entity.Replace<TransformComponent>(nullptr); },
        [this](GameEntity) { views->TearDown(); },
    };
    for (const auto& end : ends)
        for (const bool comesBefore : {true, false}) {
            pool->loading.emplace();
            const GameEntity entity = Add(card);
            Pass();
            if (comesBefore) pool->loading->SetResult();
            end(entity);
            Pass();
            pool->loading->SetResult();
            EXPECT_EQ(Pass(), "");
            EXPECT_EQ(Shown(card), 0);
            if (entity) entity.Destroy();
            Pass();
            EXPECT_EQ(contexts.view.Entities().Count(), 0);
        }
}

TEST_F(ViewsTest, AFailureToLeaveIsToldOnceAndTheObjectIsFree) {
    const GameEntity entity = Add(card);
    Pass();
    Sample::SampleView::leaving.emplace();
    Sample::SampleView::leaving->SetError(std::make_exception_ptr(FormatException("stuck")));
    entity.Destroy();
    try {
        Pass();
        ADD_FAILURE();
    } catch (const InvalidOperationException& error) {
        EXPECT_TRUE(error.Message().StartsWith("DeactivateAsync task for view Sample.SampleView of game object card"))
            << error.what();
    }
    EXPECT_EQ(Shown(card), 0);
    EXPECT_EQ(Pass(), "");
}

TEST_F(ViewsTest, ObjectsMayGoByThemselves) {
    SceneObject& list = application.ActiveScene().Add("list");
    binding.parent = &list;
    const GameEntity entities[] = {Add(card), Add(card)};
    Pass();
    list.DestroyNow();
    EXPECT_EQ(Pass(), "");
    for (const GameEntity entity : entities) {
        entity.Destroy();
        EXPECT_EQ(Pass(), "");
    }
    EXPECT_EQ(contexts.view.Entities().Count(), 0);
}

TEST_F(ViewsTest, NothingIsLeftAfterTheMatch) {
    Add(card);
    Pass();
    Sample::SampleView::leaving.emplace();
    views->TearDown();
    EXPECT_EQ(Shown(card), 0);
    EXPECT_EQ(contexts.view.Entities().Count(), 0);
}

TEST_F(ViewsTest, VisualEffectsAreFoundByTheirPath) {
    struct Provider final : Kvd::Gameplay::VFXs::IVfxAssetProvider {
        SceneObject* prefab;
        void* LoadAsset(const Type&, const String& path) override { return path == "Fire" ? prefab : nullptr; }
    };
    const auto provider = std::make_shared<Provider>();
    provider->prefab = &card;
    contexts.vfx.assetProvider = provider;
    const auto effects = MatchSystemEntry::Find("BindVfxViewSystem")->make(contexts);

    const Kvd::Gameplay::VFXs::VfxEntityFactory factory(contexts.vfx);
    EXPECT_FALSE(factory.Play("", {}, nullptr));
    factory.Play("Smoke", {}, nullptr);
    const VfxEntity fire = factory.PlayScalable("Fire", {1, 2, 3}, nullptr, 2);
    EXPECT_EQ(fire.Get<Kvd::Features::Gameplay::Vfx::Components::ScaleComponent>().scale, 2);
    effects->Execute();
    EXPECT_EQ(Pass(), "activate post draw ");
    EXPECT_EQ(Shown(card), 1);
}
