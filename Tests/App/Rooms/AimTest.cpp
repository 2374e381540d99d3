#include "App/RoomTest.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/ServiceLocator.h"
#include "Hero/Controls/DeskControls.h"
#include "Records/Bots.h"
#include "Settings/PersistentSettings.h"

namespace {

struct AimTest : RoomTest {
    // An enemy with the hero's body, which does nothing.
    static GameEntity AddDummy(Vector3 position) {
        const GameEntity dummy = Room().game.CreateEntity();
        const EntityId id = dummy.Add<EntityIdComponent>(Room().game.entityIdFactory->Create()).id;
        dummy.Set<CharacterComponent>(true);
        dummy.Set<EnemyComponent>(true);
        dummy.Add<HealthComponent>(300.f, 300.f, 300.f);
        SceneObject& body = Gameplay::InstantiatePrefab(dummy, "Characters/Hero");
        body.AddComponent<Gameplay::ViewCharacterId>().entityCharacterId = id;
        body.transform.position(position);
        return dummy;
    }
    // A guest in front of the hero, who does nothing and does not fall.
    GameEntity AddGuest(const char* kind) {
        const GameEntity guest =
            Gameplay::SpawnBot(Room(), {.botAssemblyRef = reference->Get<BotAssemblyRef>(EntityRefId(kind)),
                                           .spawnPosition = HeroPosition() + Vector3{0, 0.2f, 5},
                                           .spawnScale = 1});
        guest.Set<BotMindDisabledComponent>(true);
        guest.Replace<HealthComponent>(1e6f, 1e6f, 1e6f);
        Play(1);
        return guest;
    }
    static void SetAssistance(bool isOn) {
        const auto& services = Room().singleton.services();
        services.Resolve<Kvd::Ibo::UI::Root::IPersistentSettings>()->aimAssistance().value(isOn);
    }
    static float HealthOf(GameEntity dummy) { return dummy ? dummy.Get<HealthComponent>().health : 0; }
};

} // namespace

TEST_F(AimTest, TheWeaponFiresOnlyWhileTheCrosshairRestsOnAnEnemy) {
    Enter();
    const GameEntity dummy = AddDummy(HeroPosition() + Vector3{5, 0.5f, 5});
    Play(1);
    EXPECT_EQ(HealthOf(dummy), 300);
    input.MouseMoveBy({450, 0});
    Play(1);
    EXPECT_LT(HealthOf(dummy), 300);
    input.MouseMoveBy({-900, 0});
    Play(0.2);
    const float remaining = HealthOf(dummy);
    Play(1);
    EXPECT_EQ(HealthOf(dummy), remaining);
}

TEST_F(AimTest, TheScriptedPlayerKillsAnEnemyBehindAColumn) {
    Enter();
    const GameEntity dummy = AddDummy({7, 0, 24.5f});
    AddScriptedPlayer();
    EXPECT_TRUE(PlayUntil([&] { return HealthOf(dummy) <= 0; }, 30));
    EXPECT_GT(Distance(HeroPosition(), Vector3{7, 0, 24.5f}), 4);
    Play(2);
}

// While the mouse moves, the view also follows the guest on whom the crosshair rests.
TEST_F(AimTest, AssistanceFollowsAGuestAndSlowsTheMouse) {
    std::map<bool, float> turned, followed;
    for (const bool isAssisted : {false, true}) {
        Enter("map=map_test,weapon=mac10");
        SetAssistance(isAssisted);
        const GameEntity guest = AddGuest("mob_simpletank");
        input.MouseMoveBy({1, 1});
        Step();
        float before = Look().x;
        input.MouseMoveBy({20, 1});
        Step();
        turned[isAssisted] = Look().x - before;

        before = Look().x;
        for (int32_t i = 0; i < 20; i++) {
            Transform& at = guest.Get<TransformComponent>().transform->transform;
            at.position(at.position() + Vector3{0.05f, 0, 0});
            input.MouseMoveBy(Vector2{1, 1} * (i % 2 ? 1.f : -1.f));
            Step();
        }
        followed[isAssisted] = Look().x - before;
    }
    EXPECT_LT(turned[true], turned[false] * 0.9f);
    EXPECT_LT(std::abs(followed[false]), 1);
    EXPECT_GT(followed[true], 6);
}

// Otherwise the aim would climb over his head, where the weapon doesn't fire.
TEST_F(AimTest, TheRecoilReturnsWhileTheMouseFollowsAGuestSideways) {
    Enter("map=map_test,weapon=mac10");
    SetAssistance(false);
    const GameEntity guest = AddGuest("mob_joe");
    Transform& at = guest.Get<TransformComponent>().transform->transform;
    const Vector3 start = at.position();
    constexpr int32_t frames = 180;
    float height = 0; // in degrees, on average
    for (int32_t i = 0; i < frames; i++) {
        at.position(start + Vector3{2 * std::sin(float(i * frameTime)), 0, 0});
        const Vector3 toGuest = at.position() - HeroPosition();
        const float turn = std::atan2(toGuest.x, toGuest.z) * 180 / std::numbers::pi_v<float> - Look().x;
        input.MouseMoveBy({std::round(turn / Gameplay::DeskControls::DegreesPerMouseCount), 0});
        Step();
        height += Look().y / frames;
    }
    EXPECT_LT(HealthOf(guest), 1e6f - 500);
    EXPECT_LT(height, 1);
}
