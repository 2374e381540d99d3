#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Records/Drops.h"

// What kills are worth in drops.
namespace Gameplay::ECS::Systems {

namespace {

// Each killed bot counts for its kind, and for all bots.
struct BotKillCounterSystem final : ReactiveSystem<EventsContext> {
    explicit BotKillCounterSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<BotKillCounterComponent>>().Added()}), _contexts(contexts) {}

    void React(const std::vector<EventsEntity>& kills) override {
        for (const EventsEntity kill : kills) {
            if (!kill.Has<BotKillCounterComponent>()) {
                LOG(Error, "Entity does not have bot kill counter component!");
                continue;
            }
            const auto& [killerId, targetId, prototypeId, position] = kill.Get<BotKillCounterComponent>();
            if (!_contexts.game.Find<EntityIdComponent>(killerId)) {
                LOG(Error, "Receiver of the drop not found");
                return;
            }
            CreateEvent<DropTriggerComponent>(_contexts.events, prototypeId, position, 0.f, targetId);
            if (const auto all = _contexts.singleton.services().gameplayCommonRef->totalMobsKillCounter)
                CreateEvent<DropTriggerComponent>(_contexts.events, all->id, position, 0.f, targetId);
        }
    }

private:
    Contexts& _contexts;
};
const MatchSystem<BotKillCounterSystem> botKillCounterSystem;

// The last boss counts, unless one of the dead is still letting out bots.
class BossDeadCounterSystem final : public ReactiveSystem<EventsContext> {
public:
    explicit BossDeadCounterSystem(Contexts& contexts)
        : ReactiveSystem(
              {contexts.events.GetGroup<AllOf<BossDeadEventComponent>, NoneOf<InactiveComponent>>().Added()}),
          _contexts(contexts) {}

private:
    void React(const std::vector<EventsEntity>& deaths) override {
        const auto counter = _contexts.singleton.services().gameplayCommonRef->allBossesKilledCounter;
        if (!counter || !_living.IsEmpty() || !_spawning.IsEmpty()) return;
        const EntityId bossId = deaths.back().Get<BossDeadEventComponent>().entityCharacterId;
        const Vector3 position = GetPosition(_contexts.game.Find<EntityIdComponent>(bossId));
        CreateEvent<DropTriggerComponent>(_contexts.events, counter->id, position, 0.f, bossId);
    }

    Contexts& _contexts;
    const GameGroup _living = _contexts.game.GetGroup<AllOf<BossCharacterComponent>, NoneOf<DeadComponent>>();
    const GameGroup _spawning = _contexts.game.GetGroup<AllOf<BossCharacterComponent, SpawnSequenceComponent>>();
};
const MatchSystem<BossDeadCounterSystem> bossDeadCounterSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
