#include "Bots/Spawning/SpawnBot.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// In a test room, spawns the moving or the static bots of the run's options whenever none of that kind is left.
class TestBotRespawnSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<TestSpawnPointsComponent>()) return;
        const auto& points = match.Get<TestSpawnPointsComponent>();
        const GameplayOptions& options = _contexts.singleton.options();
        if (_static.IsEmpty())
            ForEach(options.testStaticBotInfos, points.staticSpawnPoints, [&](const BotInfo& bot, const Transform& at) {
                return SpawnStaticBot(_contexts, bot.botAssembly, at.position() + Vector3{0, 0.2f, 0}, at.rotation(),
                    true, bot.elementalShield);
            });
        if (_moving.IsEmpty())
            ForEach(options.testBotInfos, points.spawnPoints, [&](const BotInfo& bot, const Transform& at) {
                return SpawnBot(_contexts, {.botAssemblyRef = bot.botAssembly,
                                               .spawnPosition = at.position(),
                                               .spawnRotation = at.rotation(),
                                               .spawnScale = match.Get<MiscParamsComponent>().botSizeScale,
                                               .playFX = true,
                                               .shieldRef = bot.elementalShield});
            });
    }

private:
    // A bot that has failed once is not tried again in every frame.
    template<class Spawn> void ForEach(const List<BotInfo>& bots, const List<Handle<SpawnPoint>>& points, Spawn spawn) {
        for (int32_t i = 0; i < std::min(bots.Count(), points.Count()); i++)
            if (bots[i].botAssembly && points[i] && !_faulty.Contains(bots[i].botAssembly) &&
                !spawn(bots[i], points[i]->Object().transform))
                _faulty.Add(bots[i].botAssembly);
    }

    const GameGroup _moving =
        _contexts.game.GetGroup<AllOf<CharacterComponent, BotComponent>, NoneOf<StaticBotComponent, DeadComponent>>();
    const GameGroup _static = _contexts.game.GetGroup<AllOf<CharacterComponent, BotComponent, StaticBotComponent>>();
    List<Ref<BotAssemblyRef>> _faulty;
};
const MatchSystem<TestBotRespawnSystem> testBotRespawnSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
