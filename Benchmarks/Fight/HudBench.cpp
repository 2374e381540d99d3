#include "Benchmarks/Fight/DrawnFight.h"
#include "Benchmarks/Support/Compare.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Hud/Feedback/DamageLabelsView.h"

// The same frames with and without the HUD. The bots sway, so that every bar moves.
BENCH(fight, HudWithSixtyBarsAndFortyNumbers) {
    Bench::DrawnFight fight;
    fight.HoldFire();
    std::vector<GameEntity> bots;
    for (int32_t i = 0; i < 60; i++) bots.emplace_back(fight.AddBot("mob_joe", i)).Get<HealthComponent>().health /= 2;
    const HUDEntity hud = fight.contexts().hUD.GetUniqueEntity<HUDComponent>();
    DamageLabelsView& numbers = *hud.Get<GameplayDamageLabelsComponent>().view;
    numbers.Init(hud.Get<WindowsCamera>().Camera, 40);
    numbers.labelLifeTime = 40.f / 60; // one a frame keeps forty on the screen

    Bench::BarePicture picture;
    std::array<std::vector<Bench::Time>, 2> frames;
    for (int32_t i = 0; i < 600; i++) { // in turns, so that other load on the machine hits both alike
        if (i % 60 == 0) picture.Measure();
        const bool hasHud = i / 60 % 2;
        hud.Get<GameObjectComponent>().go->activeSelf(hasHud);
        numbers.SetDamage(float(i), Gameplay::GetPosition(bots[i % 60]) + Vector3{0, 1.5f, 0}, i % 5 == 0);
        for (const GameEntity bot : bots) {
            Transform& body = bot.Get<TransformComponent>().transform->transform;
            body.position(body.position() + Vector3{i % 2 ? 0.02f : -0.02f, 0, 0});
        }
        const Bench::Time time = picture.Judge(fight.RunFrame());
        if (i >= 120 && i % 60 >= 5) frames[hasHud].push_back(time);
    }
    for (auto& times : frames) std::ranges::sort(times);
    // A fast one of each, where whatever else the machine does counts least.
    const Bench::Time with = frames[1][frames[1].size() / 5], without = frames[0][frames[0].size() / 5];
    const double added = with.figure - without.figure;
    // The two frames may come from faster and slower moments of the machine: their milliseconds have no difference.
    Bench::Count("What a HUD with 60 bars and 40 numbers adds", {added * with.milliseconds / with.figure, added}, 0.45);
}
