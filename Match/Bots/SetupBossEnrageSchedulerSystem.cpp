#include "Core/Components/Bots.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"

namespace Gameplay::ECS::Systems {

namespace {

// A boss starts the countdown in which the player has to kill it.
class SetupBossEnrageSchedulerSystem final : public ReactiveSystem<GameContext> {
public:
    explicit SetupBossEnrageSchedulerSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<BossCharacterComponent>>().Added()}),
          _singleton(contexts.singleton) {}

private:
    void React(const std::vector<GameEntity>&) override {
        const SingletonEntity match = _singleton.uniqueEntity();
        if (match.Has<BossEnrageSchedulerComponent>()) return;
        const GameplayCommonRef& common = *_singleton.services().gameplayCommonRef;
        match.Add<BossEnrageSchedulerComponent>(
            BossEnrageSchedulerComponent{.showBossEnrageTimerSec = common.showBossEnrageTimerSec,
                .bossEnrageTimerSec = common.bossEnrageTimerSec,
                .bossEnrageDamageTimerSec = common.bossEnrageDamageTimerSec});
    }

    SingletonContext& _singleton;
};
const MatchSystem<SetupBossEnrageSchedulerSystem> setupBossEnrageSchedulerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
