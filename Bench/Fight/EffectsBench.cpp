#include "Bench/Fight/DrawnFight.h"
#include "Bench/Support/Compare.h"
#include "Core/Events/DamageEvents.h"
#include "Core/Vfx/VfxEntityFactory.h"

// The first of the room.
BENCH(fight, TenExplosionsAndTwentyDeaths) {
    Bench::DrawnFight fight;
    fight.HoldFire();
    Contexts& contexts = fight.contexts();
    std::vector<GameEntity> bots;
    for (int32_t i = 0; i < 20; i++) bots.push_back(fight.AddBot(i % 2 ? "mob_joe" : "mob_runner", i));
    for (int32_t i = 0; i < 20; i++) fight.RunFrame();
    for (int32_t i = 0; i < 10; i++)
        VfxEntityFactory(contexts.vfx).Play("Effects/Explosion", Gameplay::GetPosition(bots[2 * i]), nullptr);
    for (const GameEntity bot : bots) Gameplay::AutoSuicideCharacter(contexts, bot);
    double longest = 0;
    for (int32_t i = 0; i < 60; i++) longest = std::max(longest, fight.RunFrame());
    Bench::Count("Ten explosions and twenty deaths, longest frame of a second in milliseconds", longest, 33);
}
