#include "App/RoomTest.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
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
    const float left = HealthOf(dummy);
    Play(1);
    EXPECT_EQ(HealthOf(dummy), left);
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
    const auto heading = [] {
        const float yaw = Hero().Get<FirstPersonViewComponent>().firstPersonView->viewRotation().EulerAngles().y;
        return std::remainder(yaw, 360.f);
    };
    std::map<bool, float> turned, followed;
    for (const bool isAssisted : {false, true}) {
        Enter("map=map_test,weapon=mac10");
        const auto& services = Room().singleton.services();
        services.Resolve<Kvd::Ibo::UI::Root::IPersistentSettings>()->aimAssistance().value(isAssisted);
        const GameEntity guest =
            Gameplay::SpawnBot(Room(), {.botAssemblyRef = reference->Get<BotAssemblyRef>(EntityRefId("mob_simpletank")),
                                           .spawnPosition = HeroPosition() + Vector3{0, 0.2f, 5},
                                           .spawnScale = 1});
        guest.Set<BotMindDisabledComponent>(true);
        guest.Replace<HealthComponent>(1e6f, 1e6f, 1e6f);
        Play(1);
        input.MouseMoveBy({1, 1});
        Step();
        float before = heading();
        input.MouseMoveBy({20, 1});
        Step();
        turned[isAssisted] = heading() - before;

        before = heading();
        for (int32_t i = 0; i < 20; i++) {
            Transform& at = guest.Get<TransformComponent>().transform->transform;
            at.position(at.position() + Vector3{0.05f, 0, 0});
            input.MouseMoveBy(Vector2{1, 1} * (i % 2 ? 1.f : -1.f));
            Step();
        }
        followed[isAssisted] = heading() - before;
    }
    EXPECT_LT(turned[true], turned[false] * 0.9f);
    EXPECT_LT(std::abs(followed[false]), 1);
    EXPECT_GT(followed[true], 6);
}
