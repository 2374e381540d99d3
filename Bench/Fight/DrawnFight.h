#pragma once
#include "Bench/Match/BenchRun.h"
#include "Bots/Spawning/SpawnBot.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Records/Bots.h"
#include "Render/DrawScene.h"
#include "Tasks/Workers.h"
#include "Ui/UiPainter.h"

namespace Bench {

// A room with its HUD, drawn at 1280 by 720 pixels with the preset that the game chooses. The hero never dies.
struct DrawnFight {
    explicit DrawnFight(const String& choices = "map=map_test,seed=1") : game(choices, true) {
        game.run->ShowLoading().Detach();
        while (!game.GetStartedMatch()) {
            RunFrame();
            if (game.outcome->IsCompleted()) game.outcome->Result(); // throws what went wrong
        }
        for (int32_t i = 0; i < 60; i++) RunFrame(); // the loading screen goes
        hero().Replace<HealthComponent>(1e6f, 1e6f, 1e6f);
    }

    static Contexts& contexts() { return Gameplay::EcsGameplay::Current()->contexts; }
    static GameEntity hero() { return Gameplay::GetActiveCharacter(contexts().game); }

    // Nobody shoots while this entity is there.
    static GameEntity HoldFire() {
        const GameEntity peace = contexts().game.CreateEntity();
        peace.Set<FireDisabledComponent>(true);
        return peace;
    }

    // Adds a bot that stands still, at this place of a crowd in front of the hero.
    GameEntity AddBot(const String& kind, int32_t place) const {
        const Vector3 offset{(place % 10 - 4.5f) * 0.9f, 0, 8 + place / 10 * 1.5f};
        return Gameplay::SpawnStaticBot(contexts(), game.reference->Get<BotAssemblyRef>(EntityRefId(kind)),
            Gameplay::GetPosition(hero()) + offset, Quaternion::Euler({0, 180, 0}), false);
    }

    // Runs and draws a frame, and returns how many milliseconds that took.
    double RunFrame() {
        const auto start = BenchRun::Clock::now();
        Workers::Finish(); // so that each run is the same
        game.RunFrame();
        DrawCameras(*device);
        painter.Draw(*game.ui);
        surface->WaitUntilDrawn();
        return BenchRun::GetMillisecondsSince(start);
    }

    // Without a cache of earlier runs, as on the player's first day: a shader that is not compiled while the room loads
    // costs a long frame.
    static std::unique_ptr<Surface> OpenSurface() {
        constexpr const char* name = "MESA_SHADER_CACHE_DISABLE";
        setenv(name, "true", true);
        auto surface = Surface::OpenInMemory(1280, 720);
        unsetenv(name);
        return surface;
    }

    const std::unique_ptr<Surface> surface = OpenSurface();
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    BenchRun game;
    UiPainter painter{*device};
};

} // namespace Bench
