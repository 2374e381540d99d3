#include "App/RoomTest.h"
#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Entities.h"
#include "Core/Lifetime/EntityObjects.h"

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
