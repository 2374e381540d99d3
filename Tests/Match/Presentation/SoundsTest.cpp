#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystems.h"
#include "Core/Sfx/PlaySfx.h"
#include "Scene/SceneObject.h"
#include "SoundManager/SilentSoundManager.h"
#include "Support/ExpectedLog.h"

#include <gtest/gtest.h>

using namespace Kvd::Features::Gameplay::SFX::Context;

namespace {

struct Sound final : ISoundEffectInstance {
    std::optional<int32_t> clip;
    Vector3 place;
    float loudness = 1;
    bool isPlaying = false, isOver = false;

    void Play(std::optional<int32_t> clipIndex) override {
        clip = clipIndex;
        isPlaying = true;
    }
    void Stop() override { isPlaying = false; }
    bool IsPlaying() const override { return isPlaying; }
    bool IsOver() const override { return isOver; }
    void position(const Vector3& position) override { place = position; }
    void volume(float volume) override { loudness = volume; }
    void pitch(float) override {}

    bool loop() const override { return false; }
    Vector3 position() const override { return place; }
    float volume() const override { return loudness; }
    float pitch() const override { return 1; }
    const Kvd::SoundManager::TagSet& tags() const override { throw NotSupportedException(); }
    void AddTag(const String&) override {}
    void RemoveTag(const String&) override {}
};

// Knows one sound, "Bang".
struct Sounds final : Kvd::SoundManager::SilentSoundManager {
    std::vector<std::shared_ptr<Sound>> made;
    std::optional<Completion<>> loading;

    Async<std::shared_ptr<ISoundEffectInstance>> GetEffectInstanceAsync(String id, CancellationToken) override {
        if (loading) co_await loading->Task();
        if (id != "Bang") co_return nullptr;
        made.push_back(std::make_shared<Sound>());
        co_return made.back();
    }
};

struct SoundsTest : testing::Test {
    SoundsTest() {
        contexts.singleton.Set<UniqueComponent>(true);
        contexts.sfx.Set<SfxServiceLocatorComponent>(contexts.game.entityIdFactory, sounds);
        time.delta = 0.25f;
    }
    Sound& Last() { return *sounds->made.back(); }

    std::shared_ptr<Sounds> sounds = std::make_shared<Sounds>();
    Contexts contexts;
    MatchSystems systems{contexts};
    Time time;
};

} // namespace

TEST_F(SoundsTest, ASoundPlaysUntilItEndsOrIsStopped) {
    const SfxEntityId first = CreatePlaySfx(contexts.sfx, "Bang", 3);
    EXPECT_FALSE(IsPlaying(contexts.sfx, first));
    systems.Update(time);
    EXPECT_TRUE(IsPlaying(contexts.sfx, first));
    EXPECT_EQ(Last().clip, 3);
    SetVolume(contexts.sfx, first, 0.5f);
    EXPECT_EQ(Last().loudness, 0.5f);
    Last().isPlaying = false; // as before a delayed start, or in an advert's pause
    systems.Update(time);
    EXPECT_TRUE(contexts.sfx.Find<EntityIdComponent>(first.id));
    Last().isOver = true;
    systems.Update(time);
    EXPECT_FALSE(contexts.sfx.Find<EntityIdComponent>(first.id));

    const SfxEntityId second = CreatePlaySfx(contexts.sfx, "Bang");
    systems.Update(time);
    Stop(contexts.sfx, second);
    systems.Update(time);
    EXPECT_FALSE(Last().isPlaying);

    CreatePlaySfx(contexts.sfx, "Bang", Vector3(1, 2, 3), 0.5f);
    systems.Update(time);
    EXPECT_TRUE(Last().isPlaying);
    EXPECT_EQ(Last().place, Vector3(1, 2, 3));
    systems.Update(time);
    EXPECT_FALSE(Last().isPlaying);
}

TEST_F(SoundsTest, SoundsGoWhereTheirObjectsGo) {
    SceneObject object("bot");
    const SfxEntityId id = CreatePlaySfx(contexts.sfx, "Bang", &object);
    object.transform.position({4, 5, 6});
    systems.Update(time);
    systems.Update(time);
    EXPECT_EQ(Last().place, Vector3(4, 5, 6));

    const SfxEntity entity = contexts.sfx.Find<EntityIdComponent>(id.id);
    entity.Remove<TransformComponent>();
    entity.Add<PositionComponent>(Vector3(7, 8, 9));
    systems.Update(time);
    EXPECT_EQ(Last().place, Vector3(7, 8, 9));
}

TEST_F(SoundsTest, SomeSoundsNeverPlay) {
    const Tests::ExpectedLog log{"sfxName is empty", "could not load sfx with Unknown"};
    EXPECT_FALSE(CreatePlaySfx(contexts.sfx, "").id.IsValid());
    EXPECT_FALSE(CreatePlaySfx(contexts.sfx, "", Vector3()).id.IsValid());
    CreatePlaySfx(contexts.sfx, "Unknown");
    systems.Update(time);

    const SingletonEntity unique = contexts.singleton.uniqueEntity();
    unique.Set<PurchaseInProgressComponent>(true);
    CreatePlaySfx(contexts.sfx, "Bang");
    systems.Update(time);
    unique.Set<PurchaseInProgressComponent>(false);
    systems.Update(time);
    EXPECT_TRUE(sounds->made.empty());
}

TEST_F(SoundsTest, NoSoundOutlivesTheMatch) {
    CreatePlaySfx(contexts.sfx, "Bang");
    systems.Update(time);
    sounds->loading.emplace();
    CreatePlaySfx(contexts.sfx, "Bang");
    systems.Update(time);
    systems.TearDown();
    contexts.Reset();
    sounds->loading->SetResult();
    for (const auto& sound : sounds->made) EXPECT_FALSE(sound->isPlaying);
}
