#include "Bots/Mind/BotHelpers.h"
#include "Core/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Events.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"

namespace Gameplay::ECS::Systems {

namespace {

// Bots wander until the player provokes them: by a shot, an explosion, a hit, or by coming near.
class UpdatePreWanderSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<MatchStarted>() || !match.Has<PreWanderingStateComponent>()) return;
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (player && (HasAttacked(player.Get<EntityIdComponent>().id) || IsNearABot(player)))
            match.Set<PreWanderingStateComponent>(false);
    }

private:
    bool HasAttacked(EntityId playerId) const {
        for (const EventsEntity event : _shots)
            if (event.Get<WeaponShotsCountComponent>().shooterId == playerId) return true;
        for (const EventsEntity event : _explosions)
            if (!event.Get<SphereDamageInvokeEventComponent>().isEnemyCaster) return true;
        for (const EventsEntity event : _damages)
            if (event.Get<DamageEventComponent>().invokerData.entityId == playerId) return true;
        return false;
    }

    bool IsNearABot(GameEntity player) const {
        if (_physicsSteps.Count() == 0) return false;
        const float range = _contexts.singleton.services().gameplayCommonRef->initialWanderRange;
        for (const GameEntity bot : _bots)
            if (GetSqrDistance(bot, player) <= range * range) return true;
        return false;
    }

    const GameGroup _bots = _contexts.game.GetGroup<AllOf<BotMindComponent>, NoneOf<DeadComponent>>();
    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponShotsCountComponent>>();
    const EventsGroup _explosions = _contexts.events.GetGroup<AllOf<SphereDamageInvokeEventComponent>>();
    const EventsGroup _damages = _contexts.events.GetGroup<AllOf<DamageEventComponent>, NoneOf<InactiveComponent>>();
    const EventsGroup _physicsSteps = _contexts.events.GetGroup<AllOf<GlobalEventComponent, FixedUpdateComponent>>();
};
const MatchSystem<UpdatePreWanderSystem> updatePreWanderSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
