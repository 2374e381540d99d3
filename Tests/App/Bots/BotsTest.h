#pragma once
#include "App/RoomTest.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Core/Components/Player.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/DamageEvents.h"
#include "Navigation/NavMeshObstacle.h"
#include "Navigation/Navigation.h"
#include "Records/Bots.h"
#include "Text/Format.h"

// The quiet test hall or another room, with a hero who stands still, doesn't shoot and cannot die.
struct BotsTest : RoomTest {
    static constexpr float HeroHealth = 1e5f;

    void SetUp() override { EnterUnharmed("map=map_test"); }
    void EnterUnharmed(const String& choices) {
        Enter(choices);
        Match().Set<PreWanderingStateComponent>(false);
        Hero().Replace<HealthComponent>(HeroHealth, HeroHealth, HeroHealth);
        Room().game.CreateEntity().Set<FireDisabledComponent>(true);
        Play(0.2);
    }

    // Puts the bot on the navigation mesh, near this offset from the hero.
    GameEntity Spawn(const String& assemblyId, Vector3 offset = {3, 0, 9}) {
        const Ref<BotAssemblyRef> assembly = reference->Get<BotAssemblyRef>(EntityRefId(assemblyId));
        const int32_t areaMask = Gameplay::GetBotNavMeshAreaProperties(*assembly->prototype).areaMask;
        const Vector3 position = Navigation::Sample(HeroPosition() + offset, 5, areaMask).value() + Vector3{0, 0.2f, 0};
        return Gameplay::SpawnBot(Room(), {.botAssemblyRef = assembly, .spawnPosition = position, .spawnScale = 1});
    }
    static void Kill(GameEntity bot) { Gameplay::AutoSuicideCharacter(Room(), bot); }

    static GameGroup Bots() { return Room().game.GetGroup<AllOf<BotComponent>>(); }
    static float HeroDamage() { return HeroHealth - Hero().Get<HealthComponent>().health; }
    // For the messages of failures.
    static std::string Describe(GameEntity bot) {
        const auto* mind = Gameplay::AI::Mind::Of(bot);
        if (!mind) return "gone";
        const Vector3 at = mind->mc.position() - HeroPosition();
        return std::string(Format("at {0} {1} {2}{3}", at.x, at.y, at.z, mind->GetDbgStr()).View());
    }
};
