#include "Benchmarks/Fight/DrawnFight.h"
#include "Benchmarks/Support/Compare.h"
#include "Core/Events/DamageEvents.h"
#include "Core/Vfx/VfxEntityFactory.h"

// Returns the frames of a second with the room's first explosions and deaths.
static std::vector<Bench::Time> MeasureExplosions() {
    Bench::DrawnFight fight;
    fight.HoldFire();
    Contexts& contexts = fight.contexts();
    std::vector<GameEntity> bots;
    for (int32_t i = 0; i < 20; i++) bots.push_back(fight.AddBot(i % 2 ? "mob_joe" : "mob_runner", i));
    for (int32_t i = 0; i < 20; i++) fight.RunFrame();
    for (int32_t i = 0; i < 10; i++)
        VfxEntityFactory(contexts.vfx).Play("Effects/Explosion", Gameplay::GetPosition(bots[2 * i]), nullptr);
    for (const GameEntity bot : bots) Gameplay::AutoSuicideCharacter(contexts, bot);
    Bench::BarePicture picture;
    std::vector<Bench::Time> frames;
    for (int32_t i = 0; i < 60; i++) {
        if (i % 10 == 9) picture.Measure();
        frames.push_back(picture.Judge(fight.RunFrame()));
    }
    return frames;
}

BENCH(fight, TenExplosionsAndTwentyDeaths) {
    Bench::Count("Ten explosions and twenty deaths, longest frame", Bench::MeasureThrice(MeasureExplosions).back(), 3);
}
