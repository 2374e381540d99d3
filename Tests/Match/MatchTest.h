#pragma once
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/MatchSystems.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Records/Rooms.h"
#include "Scene/SceneObject.h"

#include <gtest/gtest.h>

// Draws the same number each time.
struct FixedRandom final : RandomHelper {
    float GetRange(float min, float max) override { return std::lerp(min, max, value); }
    float Value() override { return value; }

    float value = 0.5f;
};

// Twice as strong as the player's equipment is against them.
struct StrongEnemies final : ICalculatedData {
    float GetEnemyHpCoef(GameEntity) override { return 2; }
    float GetEnemyDamageCoef(bool isBoss, int32_t waveId) override { return isBoss ? 10 : 2 + waveId; }
};

// The hero's hands, as the player sees them.
struct TestHands : Component, IFirstPersonView {
    void SetVfxMaterial(const String& name, bool isRegular) override { (isRegular ? regular : material) = name; }
    void SwitchToWeapon(const EntityRefId& weaponId, bool) override { weapon = weaponId; }
    void Hit(Vector3 direction) override { hit = direction; }
    Vector3 viewPosition() const override { return position; }
    void viewPosition(Vector3 value) override { position = value; }
    Quaternion viewRotation() const override { return rotation; }
    void viewRotation(const Quaternion& value) override { rotation = value; }
    void viewPositionOffset(Vector3 value) override { offset = value; }
    Handle<Camera> viewCamera() const override { return nullptr; }

    String material = "own", regular = "own", weapon;
    Vector3 hit, position, offset;
    Quaternion rotation;
};

// A match with a hero who meets a bot.
struct MatchTest : testing::Test {
    MatchTest() {
        contexts.singleton.Set<UniqueComponent>(true);
        match = contexts.singleton.uniqueEntity();
        match.Add<FrameCounterComponent>();
        match.Add<MiscParamsComponent>(1.f, 3, AbilitySelectionMode::Single, 1.f);
        match.Add<RunDataComponent>(run);
        match.Add<GameplayOptionsComponent>(options);
        match.Add<::ServiceLocatorComponent>(std::make_shared<Gameplay::ECS::Components::ServiceLocatorComponent>(
            &common, std::make_shared<IReference>(Kvd::Reference::RecordMap(), "test"), random,
            std::make_shared<StrongEnemies>()));
        options->equipmentData.outfitSummary = {.attackTotal = 30, .denominatorByDamage = 20};
        run->roomRef = &room;
        run->gameplayDrop = std::make_shared<GameplayDrop>(dropRandom);
        common.playDeathDuration = 100;
        damage.damage = 20;
        damage.allyDamage = 4;
        damage.tags = {&fire};
        prototype.attacks = {&attack};
        assembly.prototype = &prototype;

        hero = Character();
        hero.Set<ActiveCharacterComponent>(true);
        bot = Bot();
    }

    GameEntity Character(Vector3 position = {}) {
        const GameEntity character = contexts.game.CreateEntity();
        character.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        character.Set<CharacterComponent>(true);
        character.Add<HealthComponent>(100.f, 100.f, 100.f);
        auto& body = bodies.emplace_back(std::make_unique<SceneObject>());
        body->transform.position(position);
        character.Add<TransformComponent>(body.get());
        return character;
    }
    GameEntity Bot(Vector3 position = {}) {
        const GameEntity character = Character(position);
        character.Set<EnemyComponent>(true);
        character.Add<BotComponent>(std::make_shared<PveBotConfiguration>(&assembly));
        return character;
    }
    static EntityId Id(GameEntity character) { return character.Get<EntityIdComponent>().id; }

    template<class T, class... A> ModifiersEntity Buff(GameEntity owner, A&&... fields) {
        const ModifiersEntity buff = contexts.modifiers.CreateEntity();
        buff.Add<EntityIdComponent>(contexts.modifiers.entityIdFactory->Create());
        buff.Add<BuffComponent>(Id(owner), true, &record);
        if constexpr (std::is_empty_v<T>)
            buff.Set<T>(true);
        else
            buff.Add<T>(std::forward<A>(fields)...);
        return buff;
    }

    void Pass(float seconds = 1) {
        time.delta = seconds;
        time.scaled += seconds;
        systems.Update(time);
    }
    // What the character loses in the next pass.
    float Loss(GameEntity character, float seconds = 1) {
        const float before = character.Get<HealthComponent>().health;
        Pass(seconds);
        return before - character.Get<HealthComponent>().health;
    }

    GameplayCommonRef common;
    SystemRandomGenerator dropRandom{1};
    std::shared_ptr<FixedRandom> random = std::make_shared<FixedRandom>();
    std::shared_ptr<GameplayOptions> options = std::make_shared<GameplayOptions>();
    std::shared_ptr<RunDataManager> run = std::make_shared<RunDataManager>();
    RoomRef room;
    DamageTagRef fire;
    DamageRef damage; // 20, or 4 to friends; the hero does half as much again, bots twice as much
    BotAttackRef attack;
    BotPrototypeRef prototype;
    BotAssemblyRef assembly;
    ModifierRef record;
    std::vector<std::unique_ptr<SceneObject>> bodies;
    Contexts contexts;
    MatchSystems systems{contexts};
    Time time;
    SingletonEntity match;
    GameEntity hero, bot;
};
